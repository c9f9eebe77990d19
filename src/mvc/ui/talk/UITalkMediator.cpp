/*
 * Routes notifications to the one chat panel held in `UIManager::talkView`. Showing makes the
 * panel on first use, and hiding only takes it off its parent, so the same object comes back
 * later. A win at the shooting range becomes a chat line that goes out as `GET_CHAT_MSG`, without
 * touching the panel here.
 */
#include "mvc/ui/talk/UITalkMediator.h"

#include "config/LanManager.h"
#include "config/ShootingConfig.h"
#include "constants/ChatConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/talk/ChatMediator.h"
#include "mvc/ui/talk/MorvaneChatView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "platform/core/Text.h"
#include "uikit/display/base/BaseSprite.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

std::vector<std::string> UITalkMediator::listNotificationInterests() {
    return {Names::SHOW_TALK_VIEW, Names::UPDATA_TALK_STATE, Names::DISPOSE_TALK_VIEW_NEW, Names::SYSTEM_CHAT_BC};
}

// `UPDATA_TALK_STATE` ends up in the last branch, since the other three interests are tested
// before it. Without a panel it does nothing.
void UITalkMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::SHOW_TALK_VIEW) showPanel();
    else if (name == Names::DISPOSE_TALK_VIEW_NEW) hidePanel();
    else if (name == Names::SYSTEM_CHAT_BC) tellWorld(notification.body);
    else if (const Ref<ITalkView>& panel = uiManager().talkView) panel->updataShowState();
}

void UITalkMediator::showPanel() {
    const Ref<BaseSprite>& layer = uiManager().fAndCView;
    if (ZNetManager::instance().inLadderBattle() || !layer) return;
    Ref<ITalkView>& slot = uiManager().talkView;
    auto& logic = LogicMediatorManager::instance();
    const bool isNew = !slot;
    if (isNew) {
        slot = make<MorvaneChatView>();
        logic.removeMediator(ChatMediator::NAME); // an old mediator listens only to the former panel
    }
    // True for a new panel, whose old mediator was just removed, and for a kept panel whose
    // mediator has gone in the meantime.
    if (!ApplicationFacade::getInstance().hasMediator(ChatMediator::NAME))
        logic.createMediator<ChatMediator>(ChatMediator::NAME);
    const auto panel = slot.as<MorvaneChatView>();
    panel->setPosition(places::CHAT.x, places::CHAT.y);
    // A repeated request finds the panel on its layer already, and then only renews its position,
    // visibility and state.
    if (panel->parent() != layer) layer->add(panel);
    panel->setVisible(true);
    panel->updataShowState();
}

void UITalkMediator::hidePanel() {
    if (const auto panel = uiManager().talkView.as<MorvaneChatView>()) panel->leaveParent();
}

void UITalkMediator::tellWorld(const Value& news) {
    const auto win = news.as<WldMsg>();
    if (!win || win->type != WldMsg::TYPE_SHOOTING) return;
    const Ref<ShootAwardVO> award = ShootingConfig::instance().awards.getValue(toText(win->v));
    if (!award) return;
    const auto line = make<ChatRe>();
    line->f = win->n;
    line->fid = win->ac;
    line->tp = ChatConstants::SYS_SHOOTING;
    // Names are put into markup, so they are escaped first. `ac` may be null, which leaves the
    // account empty. The last argument below joins both: name "Bo" and account "17" give "Bo#17".
    const std::string name = escapeMarkup(win->n), account = win->ac ? escapeMarkup(win->ac->aid) : "";
    line->ct = lang("sys_chat_0", name, escapeMarkup(award->name()), name + "#" + account);
    sendNotification(Names::GET_CHAT_MSG, line);
}

} // namespace qm
