/*
 * Notifications open and close the friend panel, its popup and the menu of a player. The panel and
 * the popup live in slots of the UI manager, and the panel is shared: `panel` makes it when
 * needed, then either the layer or a popup shows it. While the popup exists, requests to show the
 * panel on the layer or to refold it are ignored. The menu is held here and reused, and its
 * choices are handled by the base class.
 */
#include "mvc/ui/friend/UIFriendMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/friend/FriendMediator.h"
#include "mvc/ui/friend/FriendPopup.h"
#include "mvc/ui/friend/FriendTipView2.h"
#include "mvc/ui/friend/MorvaneFriendView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

std::vector<std::string> UIFriendMediator::listNotificationInterests() {
    return {Names::SHOW_FRIEND_VIEW,   Names::UPDATA_FRIEND_STATE,  Names::DISPOSE_FRIEND_VIEW_NEW,
            Names::SHOW_FRIEND_POPUP,  Names::DISPOSE_FRIEND_POPUP, Names::SHOW_FRIEND_TIP,
            Names::DISPOSE_FRIEND_TIP, Names::DISPOSE_ALL_POPUP};
}

void UIFriendMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    // The last branch needs no name, because UPDATA_FRIEND_STATE is the one interest left by then.
    // It does nothing without a panel, or while the panel is in the popup.
    if (name == Names::SHOW_FRIEND_VIEW) showPanel();
    else if (name == Names::SHOW_FRIEND_POPUP) showPopup();
    else if (name == Names::DISPOSE_FRIEND_VIEW_NEW || name == Names::DISPOSE_FRIEND_POPUP) disposePanel();
    else if (name == Names::SHOW_FRIEND_TIP) showTip(notification.body);
    else if (name == Names::DISPOSE_FRIEND_TIP) disposeTip();
    else if (name == Names::DISPOSE_ALL_POPUP) disposePopups();
    else if (const auto open = uiManager().friendView.as<MorvaneFriendView>(); open && !uiManager().friendPopup)
        open->updataShowState();
}

// --- The panel ---------------------------------------------------------------------------------------------------

Ref<MorvaneFriendView> UIFriendMediator::panel() {
    // A reference to the manager's slot, so a new panel is stored there and found by the next
    // call.
    Ref<IFriendView>& slot = uiManager().friendView;
    if (!slot) slot = make<MorvaneFriendView>();
    // Created before `showHall`, which sends the SELECT event that asks for the hall's players.
    if (!ApplicationFacade::getInstance().hasMediator(FriendMediator::NAME))
        LogicMediatorManager::instance().createMediator<FriendMediator>(FriendMediator::NAME);
    const auto view = slot.as<MorvaneFriendView>();
    view->showHall();
    return view;
}

void UIFriendMediator::showPanel() {
    const Ref<BaseSprite>& layer = uiManager().fAndCView;
    if (ZNetManager::instance().inLadderBattle() || uiManager().friendPopup || !layer) return;
    const Ref<MorvaneFriendView> view = panel();
    view->setPosition(places::FRIENDS.x, places::FRIENDS.y);
    layer->add(view);
    // A panel that is shown again may have been folded or opened for another scene, so its state
    // is set anew.
    view->updataShowState();
}

void UIFriendMediator::disposePanel() {
    LogicMediatorManager::instance().removeMediator(FriendMediator::NAME);
    // The slot is emptied before the panel is destroyed, so code that runs meanwhile can't find a
    // half-destroyed panel there, and the next `panel` makes a new one.
    if (const Ref<IFriendView> view = std::exchange(uiManager().friendView, {})) view->destroy();
    uiManager().closePopup(uiManager().friendPopup);
}

void UIFriendMediator::showPopup() {
    // Runs even if the popup is already open: a second request makes no second popup, but takes
    // the panel back to the hall's tab and reloads it.
    const Ref<MorvaneFriendView> view = panel();
    Ref<FriendPopup>& popup = uiManager().friendPopup;
    if (popup) return;
    popup = make<FriendPopup>(view);
    uiManager().addPopup(popup);
}

void UIFriendMediator::disposePopups() {
    // A panel on the layer isn't a popup and stays; one inside the popup is destroyed along with
    // it.
    if (uiManager().friendPopup) disposePanel();
    uiManager().closePopup(uiManager().friendAlertView);
}

// --- The menu of a player ----------------------------------------------------------------------------------------

void UIFriendMediator::showTip(const Value& request) {
    const Ref<PlayerBroadcastInfo> player = request["p"].as<PlayerBroadcastInfo>();
    if (!player) return;
    // Any other number, or none, gives the normal menu.
    const int32_t type =
        request["type"].toInt32() == FriendTipView2::TYPE_1 ? FriendTipView2::TYPE_1 : FriendTipView2::TYPE_NORMAL;
    // Has to come before `tip_` is replaced, as it acts on the current menu; a menu of the other
    // type would otherwise stay on screen.
    disposeTip();
    // A menu of the same type is used again, which also keeps its listeners from being added
    // twice.
    if (!tip_ || tip_->type != type) {
        tip_ = make<FriendTipView2>(type);
        hearMenus(*tip_);
        tip_->addEventListener("focusOut", bind(this, &UIFriendMediator::onTipFocusOut));
    }
    tip_->setUserData(player);
    AtPointer::showAt(tip_, {request["x"].toNumber(), request["y"].toNumber()});
    // Without the focus, the menu would get no "focusOut" when the player clicks elsewhere, and
    // wouldn't close by itself.
    if (const Ref<Stage> stage = tip_->stage()) stage->setFocus(tip_);
}

void UIFriendMediator::disposeTip() {
    // Only taken off the screen; `tip_` is kept for the next request.
    if (tip_) tip_->leaveParent();
}

void UIFriendMediator::onTipFocusOut(FocusEvent& event) {
    // `relatedObject` is what receives the focus. If that is part of the menu, as when a choice is
    // clicked, the menu stays open; if there is none, it closes.
    if (!event.relatedObject || !tip_->contains(*event.relatedObject)) disposeTip();
}

} // namespace qm
