#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/loop/Timer.h"

namespace qm {

struct ChatRe;
struct GMSysMsgCreate;

/// The lobby's chat: sends the player's lines, shows what others write unless he has blocked it, and repeats
/// announcements of the system. Keeps no history.
class ChatProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ChatProxy";
    ChatProxy();

    void sendMessage(const Value& chatContent); // `tp`: chat channel, `ct`: text, `tid`: receiver's account if private

    // --- Listening to the server; the system's announcements go on after `closeLIsten` ---------------------------
    void startListen();
    void closeLIsten();

private:
    void onMessage(const Value& message);
    void onLine(const Ref<ChatRe>& line);

    void onTimer();
    void repeatConfigured();
    void repeatBroadcasts();
    void showSystemLine(const std::string& content);

    struct Broadcast { // a line of the game master that the chat repeats
        Ref<GMSysMsgCreate> msgInfo;
        int32_t showCount;
        double showInterval; // ms
    };
    std::vector<Broadcast> _sysMsgQueue;
    std::vector<int64_t> _lastTimeArr; // when each line of the `SysmsgConfig` was last shown
    Ref<Timer> _sysmsgTimer = make<Timer>(30'000);
};

} // namespace qm
