/*
 * Passes chat lines between the lobby and the server, and repeats system lines on a timer.
 * `onMessage` sorts what the server sends: lines go through the filters of `onLine`, while the
 * game master's orders enter or leave a queue. Each tick of the timer goes through the configured
 * lines and that queue. Whatever is to be shown leaves as a notification, so the class knows no
 * view. `startListen` must be called first, since it sets the starting times and the timer going.
 */
#include "mvc/models/chat/ChatProxy.h"

#include "config/LanManager.h"
#include "config/ShieldConfig.h"
#include "config/SysmsgConfig.h"
#include "config/ToolConfig.h"
#include "constants/BattleConstants.h"
#include "constants/ChatConstants.h"
#include "constants/GameStateConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Clock.h"
#include "util/StringUtil.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

using Scenes = SceneStateConstants;

ChatProxy::ChatProxy() : BaseProxy(NAME) {
    // Just connects the timer; it runs from `startListen` on.
    _sysmsgTimer->addEventListener(Timer::TIMER, bind(this, &ChatProxy::onTimer));
}

// --- The player's lines ------------------------------------------------------------------------------------------

/// The scene whose chat the player writes in: the screens of clan battles share the channel's chat.
static int32_t sceneOfSpeaker() {
    switch (const int32_t scene = Scenes::state()) {
    case Scenes::TEAM_BATTLE_HALL_STATE:
    case Scenes::TEAM_BATTLE_ROOM_STATE:
    case Scenes::TEAM_BATTLE_SELECT_STATE: return Scenes::CHANNEL_STATE;
    default: return scene;
    }
}

void ChatProxy::sendMessage(const Value& chatContent) {
    if (chatContent.none()) return;
    Ref<Chat> line = make<Chat>();
    line->tp = chatContent["tp"].toInt32();
    line->p = sceneOfSpeaker();
    // The text passes the word filter before it leaves the client.
    line->ct = ShieldConfig::replace2(chatContent["ct"].toText());
    if (line->tp == ChatConstants::SILIAO) {
        line->tid = make<UserID>();
        line->tid->aid = chatContent["tid"].toText();
        // The caller gives just an account, so the receiver is looked for on the sender's own
        // platform.
        line->tid->pf = QMGameEngine::s().chaPlayer->platform;
    }
    tellServer(line);
}

// --- Lines from the server ---------------------------------------------------------------------------------------

void ChatProxy::startListen() {
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &ChatProxy::onMessage));
    // Starting from now makes each configured line wait its full interval before it first appears.
    // A later call keeps the times, so listening again doesn't postpone the lines.
    if (_lastTimeArr.empty()) _lastTimeArr.assign(SysmsgConfig::s().msgs.size(), Clock::runtimeMs());
    _sysmsgTimer->start();
}

// Builds the same binding again to name the handler, so object and method must match those in
// `startListen`.
void ChatProxy::closeLIsten() { ZNetManager::instance().removeServerNotifyHandler(bind(this, &ChatProxy::onMessage)); }

void ChatProxy::onMessage(const Value& message) {
    constexpr int32_t inChat = 1;
    if (Ref<ChatRe> line = message.as<ChatRe>()) {
        onLine(line);
    } else if (Ref<GMSysMsgCreate> order = message.as<GMSysMsgCreate>()) {
        if (order->tp != inChat) return;
        // Spreads `ts` showings over the order's span: 600000 ms with a `ts` of 4 gives 150000 ms.
        // Without a positive `ts` the interval is 0, and the line appears at every tick between
        // start and end.
        const double interval = order->ts > 0 ? std::trunc((order->et - order->st) / order->ts) : 0;
        _sysMsgQueue.push_back({order, 0, interval});
    } else if (Ref<GMSysMsgCancle> cancel = message.as<GMSysMsgCancle>()) {
        // The id identifies the order; cancelling one that isn't queued has no effect.
        auto found = std::find_if(_sysMsgQueue.begin(), _sysMsgQueue.end(),
                                  [&](const Broadcast& entry) { return entry.msgInfo->id == cancel->id; });
        if (found != _sysMsgQueue.end()) _sysMsgQueue.erase(found);
    } else if (Ref<GMNs> mode = message.as<GMNs>()) {
        showChatLine(text(mode->ias ? "chat_when_selfcontrol" : "chat_outof_selfcontrol"));
    }
}

void ChatProxy::onLine(const Ref<ChatRe>& line) {
    ZNetManager::s().ServerMsgStackInfo = "ChatRe";
    if (StartAIContants::s().isInAI) return debugLine("in a battle against robots nobody is heard");
    const std::string account = line->fid ? line->fid->aid : "";
    if (QMGameEngine::s().chaPlayer->inBlacks(account)) return debugLine("这个人在黑名单中" + account);

    Ref<ToolConfig> settings = toolProxy()->userToolData;
    // The setting works in reverse of its name: 0 blocks private lines, other values let them
    // through. Without loaded settings nothing is blocked here.
    if (line->tp == ChatConstants::SILIAO && settings && settings->rejectPrivateMessage == 0)
        return debugLine("我设置了禁止私聊" + toText(settings->rejectPrivateMessage));

    if (line->fid) line->ct = StringUtil::chatLine(line->ct); // cuts long lines, in case the server doesn't
    debugLine("服务端返回的P:" + toText(line->p));
    debugLine("有人发送聊天信息给自己");
    debugLine("正常调用聊天显示");
    sendNotification(Names::GET_CHAT_MSG, line);
}

// --- The system's lines ------------------------------------------------------------------------------------------

void ChatProxy::onTimer() {
    // Nothing is marked as shown during a battle, so lines that fell due meanwhile appear at the
    // first tick afterwards.
    if (QMGameEngine::s().gameState == GameStateConstants::BattleState) return;
    repeatConfigured();
    repeatBroadcasts();
}

void ChatProxy::repeatConfigured() {
    const std::vector<SysmsgConfig::Message> lines = SysmsgConfig::s().msgs;
    const int64_t now = Clock::runtimeMs();
    // The smaller size guards against a configuration whose length has changed since the times
    // were set.
    for (size_t i = 0; i < std::min(lines.size(), _lastTimeArr.size()); ++i) {
        // `interval` is in seconds, and the 64-bit factor keeps the product from overflowing. As
        // the timer ticks every 30 s, an interval of 45 s means a line about every 60 s.
        if (now - _lastTimeArr[i] < lines[i].interval * int64_t{1000}) continue;
        _lastTimeArr[i] = now;
        showSystemLine(lines[i].content);
    }
}

void ChatProxy::repeatBroadcasts() {
    const double now = QMGameEngine::getServerTime();
    // Runs backwards, so that erasing an entry doesn't shift those still to be visited.
    for (size_t i = _sysMsgQueue.size(); i-- > 0;) {
        Broadcast& entry = _sysMsgQueue[i];
        // Held separately because `entry` is no longer valid after the erasure below, while the
        // text is still needed.
        const Ref<GMSysMsgCreate> order = entry.msgInfo;
        // With an interval of 150000 ms, the first showing is due right after `st`, the second
        // after 150 s, the third after 300 s. The count rises by one per tick, so an order
        // received late catches up tick by tick.
        const bool due = now - order->st > entry.showInterval * entry.showCount;
        if (due) ++entry.showCount;
        if (now > order->et) _sysMsgQueue.erase(_sysMsgQueue.begin() + static_cast<std::ptrdiff_t>(i));
        if (due) showSystemLine(order->ct);
    }
}

// Goes straight to the chat view, past the filters of `onLine`: the blacklist and the private chat
// setting don't apply to system lines.
void ChatProxy::showSystemLine(const std::string& content) {
    Ref<Chat> line = make<Chat>();
    line->tp = ChatConstants::SYS;
    line->ct = content;
    sendNotification(Names::GET_CHAT_MSG, line);
}

} // namespace qm
