/*
 * Passes chat lines between the lobby's panel, the panel of a running battle and the chat model.
 * Incoming lines arrive as notifications and go to whichever panels exist; lines written in the
 * lobby arrive as panel events, are paid for if needed, sent, and shown again in the lobby's
 * panel. Both panels are looked up at each use, because either may be absent.
 */
#include "mvc/ui/talk/ChatMediator.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/overlay/BattleChatView.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "constants/ChatConstants.h"
#include "constants/CommodityConstants.h"
#include "mvc/events/ChatEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/chat/ChatProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/talk/ITalkView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "platform/loop/EventDispatcher.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

namespace {

struct Refusal {
    const char *event, *text;
};
// Each reason for which the panel refuses a line, with the key of the text that explains it.
// Registration, removal and `onRefused` all loop over this table, so a new reason needs only a new
// row.
constexpr Refusal refusals[] = {{ChatEvent::CHAT_TOO_FAST, "chat_too_fast"},
                                {ChatEvent::CHAT_LOW_LEVEL, "chat_low_level"},
                                {ChatEvent::CHAT_NO_CHARACTER, "chat_no_char"},
                                {ChatEvent::CHAT_NO_TEAM, "chatNoTeam"}};

Ref<ChatRe> systemLine(const std::string& text) {
    const auto line = make<ChatRe>();
    line->ct = text;
    line->tp = ChatConstants::SYS;
    return line;
}

/// Returns the chat panel of the present battle; null outside of battles.
Ref<BattleChatView> battleChat() {
    // The render thread and its manager are tested first, since either can be null.
    const auto& render = QMThreadProxy::instance().renderThread();
    return render && render->uiManager ? render->uiManager->battleTalkView : nullptr;
}

} // namespace

void ChatMediator::onRegister() {
    chatProxy()->startListen();
    // The panel must be in `talkView` before this mediator is registered; otherwise the model is
    // started but no panel event is heard.
    const auto panel = uiManager().talkView.as<EventDispatcher>();
    if (!panel) return;
    panel->addEventListener(ChatEvent::CHAT_SEND_MSG, bind(this, &ChatMediator::onSend));
    for (const Refusal& refusal : refusals)
        panel->addEventListener(refusal.event, bind(this, &ChatMediator::onRefused));
}

void ChatMediator::onRemove() {
    chatProxy()->closeLIsten();
    const auto panel = uiManager().talkView.as<EventDispatcher>();
    if (!panel) return;
    // Removal names the same event, object and method as `onRegister`; the two lists must stay
    // alike.
    panel->removeEventListener(ChatEvent::CHAT_SEND_MSG, bind(this, &ChatMediator::onSend));
    for (const Refusal& refusal : refusals)
        panel->removeEventListener(refusal.event, bind(this, &ChatMediator::onRefused));
}

std::vector<std::string> ChatMediator::listNotificationInterests() {
    return {Names::GET_CHAT_MSG, Names::GET_SYS_MSG, Names::SET_SILIAO_HEAD, Names::UPDATE_CHAT_VIEW,
            Names::RESET_CHATVIEW_VIESIBLE};
}

void ChatMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    const Ref<ITalkView>& panel = uiManager().talkView;
    if (name == Names::GET_CHAT_MSG || name == Names::GET_SYS_MSG) {
        show(body);
    } else if (name == Names::UPDATE_CHAT_VIEW) {
        if (const auto chat = battleChat()) chat->setMessage(body);
        // The lobby's panel keeps all private talks, so it also gets the private lines that the player writes in a
        // battle.
        if (panel && body["tp"].toInt32() == ChatConstants::SILIAO) panel->setMessage(body);
    } else if (!panel) {
        // The notifications handled below concern only the lobby's panel.
        return;
    } else if (name == Names::RESET_CHATVIEW_VIESIBLE) {
        panel->updataShowState();
    } else if (const auto player = body.as<PlayerBroadcastInfo>(); player && player->aid) {
        panel->setSiliao(player->n, player->aid->aid, player->quality, player->vl);
    }
}

void ChatMediator::show(const Value& line) {
    // The battle's chat gets plain text wrapped as a system line, while the lobby's panel accepts
    // the text itself and wraps it in `setMessage`.
    if (const auto chat = battleChat()) chat->setMessage(line.isText() ? Value(systemLine(line.toText())) : line);
    if (const Ref<ITalkView>& panel = uiManager().talkView) panel->setMessage(line);
}

// --- The lobby's panel -------------------------------------------------------------------------------------------

void ChatMediator::onRefused(Event& event) {
    // The explanation goes out as a notification that this mediator also listens to, so it comes
    // back through `show` and reaches both panels.
    for (const Refusal& refusal : refusals)
        if (event.type == refusal.event) sendNotification(Names::GET_CHAT_MSG, systemLine(text(refusal.text)));
}

void ChatMediator::onSend(ChatEvent& event) {
    const Value line = event.chatContent;
    switch (line["tp"].toInt32()) {
    case ChatConstants::WORLD:
        // Without a horn the method ends here: the line is neither sent nor shown, only the
        // failure text appears. With one, the line is sent like the others.
        if (!useHorn()) return showChatLine(text("world_chat_fail"));
        [[fallthrough]];
    case ChatConstants::F_TEAM:
    case ChatConstants::CURRENT:
    case ChatConstants::SILIAO: chatProxy()->sendMessage(line);
    }
    // Called directly instead of through `show`, so the line isn't added to a battle's chat here.
    if (const Ref<ITalkView>& panel = uiManager().talkView) panel->setMessage(line);
}

/// Takes one horn, the price of a line to the world channel, from the smallest stack.
bool ChatMediator::useHorn() {
    auto& props = warehouseProxy()->props;
    Ref<PropsVO> smallest;
    // Of stacks with 5, 2 and 0 horns, the one with 2 is used and keeps 1. Among equal stacks the
    // first found wins, because the comparison is strict.
    for (const Ref<PropsVO>& stack : props.getArray())
        if (stack->id == PropIDConstants::LA_BA && stack->remainNum > 0 &&
            (!smallest || stack->remainNum < smallest->remainNum))
            smallest = stack;
    if (!smallest) return false;
    // An emptied stack leaves the warehouse; its key there is the slot index as text.
    if (--smallest->remainNum == 0) props.remove(toText(smallest->slotIndex));
    return true;
}

} // namespace qm
