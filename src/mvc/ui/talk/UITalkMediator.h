#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Shows the chat panel beside the desktop lobby's screens, and announces in the chat what players win at the shooting
/// range. During a battle the panel is off the screen, but keeps its talks and receives new lines.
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
