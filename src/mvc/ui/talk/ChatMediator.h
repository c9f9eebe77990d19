#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ChatEvent;

/// Connects the chat panels with the chat model: sends lines from the lobby's panel, and shows each line there and in a
/// battle's chat. Receives the lines of other players once the first panel is shown.
class ChatMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChatMediator";
    ChatMediator() : BaseMediator(NAME) {}

    void onRegister() override;
    void onRemove() override;
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show(const Value& line);
    void onSend(ChatEvent& event);
    void onRefused(Event& event);
    bool useHorn(); // false when the player has none
};

} // namespace qm
