#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class ChatEvent;

/// Ties the chat panels to the chat model: sends what the lobby's says, and shows each line there and in the chat of a
/// battle. It listens to others from the first panel on.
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
