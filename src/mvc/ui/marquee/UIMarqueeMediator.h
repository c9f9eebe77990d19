#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// The strip with the running text, from its first message on. The first screen of the lobby registers it.
class UIMarqueeMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMarqueeMediator";
    UIMarqueeMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    static void createView();
};

} // namespace qm
