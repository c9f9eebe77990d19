#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows the chat panel beside the desktop lobby's screens, and tells it of what the whole world shall hear. During a
/// battle the panel is off the screen, but keeps its talks and hears what is said.
class UITalkMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UITalkMediator";
    UITalkMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showPanel();
    void hidePanel();
    void tellWorld(const Value& news);
};

} // namespace qm
