#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows the chat panel beside the desktop lobby's screens, and tells it of what the whole world shall hear.
class UITalkMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UITalkMediator";
    UITalkMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showPanel();
    void disposePanel();
    void tellWorld(const Value& news);
};

} // namespace qm
