/*
 * Switches the mobile lobby to its home screen and takes that screen down again. The view is held
 * in the `UIManager`, where a null field means that the home screen is closed; both showing and
 * disposing rely on this.
 */
#include "mvc/ui/mobileHome/UIMobileHomeMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/main/startLobby.h"
#include "mvc/ui/MobileDisposeView.h"
#include "mvc/ui/mobileHome/MobileHomeView.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

std::vector<std::string> UIMobileHomeMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN, Names::MOBILE_SHOW_HOME_VIEW, Names::MOBILE_DISPOSE_HOME_VIEW,
            Names::CHANNEL_START_GAME};
}

void UIMobileHomeMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::MOBILE_DISPOSE_HOME_VIEW) return disposeHome();
    // The notifications for a login and for `CHANNEL_START_GAME` start the lobby first; a plain
    // return to the home screen skips that.
    if (notification.name != Names::MOBILE_SHOW_HOME_VIEW) startLobby();
    showHome();
}

void UIMobileHomeMediator::showHome() {
    // `SHOW_CONTAINER_VIEW` makes `UIMobileMainMediator` create the container that the home view
    // is added to below, so it must be handled before that. It also precedes the top menu, which
    // goes into the same container.
    sendNotifications({Names::DISPOSE_LOAD_VIEW, Names::DISPOSE_LOGIN_VIEW, Names::DISPOSE_PROGRESS_VIEW,
                       Names::DISPOSE_LADDER_TM_VIEW, Names::DISPOSE_LADDER_SM_VIEW, Names::SHOW_CONTAINER_VIEW,
                       Names::MOBILE_SHOW_TOPMENU_VIEW});

    UIManager& ui = uiManager();
    if (ui.mobileHomeView) return;
    SceneStateConstants::setState(SceneStateConstants::MOBILE_HOME_STATE);
    ui.mobileHomeView = make<MobileHomeView>();
    MobileDisposeView::disposeView(ui, MobileHomeView::viewName);
    ui.mobileContainerView->add(ui.mobileHomeView);
}

void UIMobileHomeMediator::disposeHome() {
    // The field is emptied first, so a repeated dispose finds null and returns, while the local
    // reference keeps the view alive until `destroy` is done.
    Ref<MobileHomeView> home = std::exchange(uiManager().mobileHomeView, nullptr);
    if (!home) return;
    home->leaveParent();
    home->destroy();
}

} // namespace qm
