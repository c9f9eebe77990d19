#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class BattleChatView;
class ChatEvent;

/// Ties the chat panels to the chat model: sends what the lobby's says, and shows each line in the chat that there is,
/// during a battle the battle's. It listens to others while either panel exists.
class ChatMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ChatMediator";
    ChatMediator() : BaseMediator(NAME) {}
    static Ref<BattleChatView> battleChat(); // empty outside of a battle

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
