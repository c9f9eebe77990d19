#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows the strip for announcements from the first message on. Registered when the lobby first opens.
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
