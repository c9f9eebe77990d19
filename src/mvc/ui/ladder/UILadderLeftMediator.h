#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the ranking beside the channels' ladder page.
class UILadderLeftMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UILadderLeftMediator";
    UILadderLeftMediator() : BaseMediator(NAME) {}
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void open();
    void close();
};

} // namespace qm
