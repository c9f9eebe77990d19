/*
 * Creates and destroys the top menu together with its `MenuMediator`, and opens and closes the
 * popups of the messaging platform. The views are kept in slots of the UI manager, and a filled
 * slot means that the view exists, so a repeated request makes no second one. The popups don't
 * need the menu, but closing the binding popup refreshes the menu's buttons if there is one.
 */
#include "mvc/ui/menu/UIMenuMediator.h"

#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/mail/MailProxy.h"
#include "mvc/ui/amber/AmberAwards.h"
#include "mvc/ui/amber/AmberView.h"
#include "mvc/ui/bondingChirp/BondingChirpView.h"
#include "mvc/ui/bondingChirp/ChirpMediator.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/menu/MenuMediator.h"
#include "mvc/ui/menu/MorvaneMenuView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/component/TextButton.h"

namespace qm {

std::vector<std::string> UIMenuMediator::listNotificationInterests() {
    return {Names::SHOW_TOPMENU_VIEW,
            Names::DISPOSE_TOPMENU_VIEW,
            Names::HAS_NEW_EMAIL,
            Names::SHOW_AMBER_VIEW,
            Names::DISPOSE_AMBER_VIEW,
            Names::SHOW_AMBER_DAILY_VIEW,
            Names::DISPOSE_AMBER_DAILY_VIEW,
            Names::CHIRP_IS_BONDING,
            Names::CHIRP_BONDING_PANEL_OPEND,
            Names::CHIRP_BONDING_PANEL_DISPOSE,
            Names::DISPOSE_ALL_POPUP};
}

void UIMenuMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    UIManager& ui = uiManager();
    // The order of the branches matters: those before the check of `menuView` work without a menu,
    // those after it use the menu. The last `else` stands for `HAS_NEW_EMAIL`, the only interest
    // not named in the chain.
    if (name == Names::SHOW_TOPMENU_VIEW) showMenu();
    else if (name == Names::SHOW_AMBER_VIEW) showPopup(ui.amberView);
    else if (name == Names::DISPOSE_AMBER_VIEW) ui.closePopup(ui.amberView);
    else if (name == Names::SHOW_AMBER_DAILY_VIEW) showPopup(ui.amberDailyView);
    else if (name == Names::DISPOSE_AMBER_DAILY_VIEW) ui.closePopup(ui.amberDailyView);
    else if (name == Names::CHIRP_BONDING_PANEL_OPEND) showBinding();
    else if (name == Names::CHIRP_IS_BONDING) bound();
    else if (name == Names::CHIRP_BONDING_PANEL_DISPOSE) disposeBinding();
    else if (name == Names::DISPOSE_ALL_POPUP) {
        ui.closePopup(ui.amberDailyView); // popups must not cover a battle
        ui.closePopup(ui.amberView);
        disposeBinding();
    } else if (!ui.menuView) return;
    else if (name == Names::DISPOSE_TOPMENU_VIEW) disposeMenu();
    else ui.menuView.as<MorvaneMenuView>()->mailAlert->setVisible(true);
}

void UIMenuMediator::showMenu() {
    UIManager& ui = uiManager();
    if (!ui.menuView) {
        const auto menu = make<MorvaneMenuView>();
        // Mail that arrived while there was no menu could not switch on the alert, so its state is
        // fetched here.
        menu->mailAlert->setVisible(mailProxy()->hasNews);
        // The slot must be filled before the mediator is created, because
        // `MenuMediator::onRegister` looks there for the menu whose clicks it listens to.
        ui.menuView = menu;
        LogicMediatorManager::instance().createMediator<MenuMediator>(MenuMediator::NAME);
    }
    const auto menu = ui.menuView.as<DisplayObject>();
    menu->setPosition(places::MENU.x, places::MENU.y);
    ui.containerView->add(menu);
    sendNotifications({Names::SHOW_SHOOTINGRAGE_TIP, Names::CHECK_NEW_MISSION, Names::SHOW_TASK_TIP});
}

void UIMenuMediator::disposeMenu() {
    LogicMediatorManager::instance().removeMediator(MenuMediator::NAME);
    sendNotification(Names::DISPOSE_SHOOTINGRAGE_TIP);
    // Empties the slot first, so that nothing that runs during the destruction finds the menu
    // there. The local reference keeps the menu alive until the end. The caller has checked that a
    // menu exists.
    const Ref<IMenuView> menu = std::exchange(uiManager().menuView, nullptr);
    menu.as<DisplayObject>()->leaveParent();
    menu->destroy();
}

// --- The messaging platform --------------------------------------------------------------------------------------

template <class View>
void UIMenuMediator::showPopup(Ref<View>& slot) {
    // `slot` refers to the UI manager's own member, so the view stored below is what later calls
    // find here.
    if (slot) return;
    slot = make<View>();
    uiManager().addPopup(slot);
}

void UIMenuMediator::showBinding() {
    constexpr int32_t isBound = 1;
    if (uiManager().bondingChirp) return;
    LogicMediatorManager::instance().createMediator<ChirpMediator>(ChirpMediator::Name);
    showPopup(uiManager().bondingChirp);
    // Has to follow `showPopup`, since `bound` disables a button of the popup and does nothing
    // without one.
    if (QMGameEngine::s().chaPlayer->isBindChirp == isBound) bound();
}

void UIMenuMediator::bound() {
    if (const Ref<BondingChirpView> view = uiManager().bondingChirp) view->btnChirpBonding->setDisable(true);
}

void UIMenuMediator::disposeBinding() {
    LogicMediatorManager::instance().removeMediator(ChirpMediator::Name);
    const auto menu = uiManager().menuView.as<MorvaneMenuView>();
    // `closePopup` stands first in the condition, so that it also runs without a menu. The buttons
    // are set anew only if it returns true.
    if (uiManager().closePopup(uiManager().bondingChirp) && menu) menu->showPlatform();
}

} // namespace qm
