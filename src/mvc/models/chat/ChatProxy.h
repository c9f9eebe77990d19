#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/loop/Timer.h"

namespace qm {

struct ChatRe;
struct GMSysMsgCreate;

/// The lobby's chat: sends the player's lines, lets through those of others that he wants to hear, and brings the lines
/// that the system repeats. Keeps no history.
class ChatProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ChatProxy";
    ChatProxy();

    void sendMessage(const Value& chatContent); // `tp`: chat channel, `ct`: text, `tid`: receiver's account if private

    // --- Lines from the server, and the system's, which `closeLIsten` doesn't stop -------------------------------
    void startListen();
    void closeLIsten();

private:
    void onMessage(const Value& message);
    void onLine(const Ref<ChatRe>& line);

    void onTimer();
    void repeatConfigured();
    void repeatBroadcasts();
    void showSystemLine(const std::string& content);

    struct Broadcast { // a line that the chat repeats for the game master
        Ref<GMSysMsgCreate> msgInfo;
        int32_t showCount;
        double showInterval; // ms
    };
    std::vector<Broadcast> _sysMsgQueue;
    std::vector<int64_t> _lastTimeArr; // when each configured line was last shown
    Ref<Timer> _sysmsgTimer = make<Timer>(30'000);
};

} // namespace qm
