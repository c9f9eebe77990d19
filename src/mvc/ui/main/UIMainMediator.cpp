/*
 * Runs the desktop lobby's frame by notifications. Five names lead to methods or to hiding a
 * layer; the others are looked up in a table and answered with desktop notifications that carry
 * the same body. Both layers are kept in the UI manager's slots: they are built when first shown,
 * and hiding only takes them off their parent, so a later show puts the same object back. Each
 * show also restores their order, whichever came first.
 */
#include "mvc/ui/main/UIMainMediator.h"

#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/UIManager.h"
#include "platform/loop/EventLoop.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

namespace {

// `sent` doesn't own its names: their array lives as long as the table because the table is built
// from braces at namespace scope.
struct Answer {
    const char* heard;
    std::initializer_list<const char*> sent; // sent in response, with the same body
};
// The names of a row are sent in the order given. SHOW_FANDC_VIEW, which this mediator hears
// itself, therefore goes out before the views for friends and talk.
constexpr Answer answers[] = {
    {Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN, {Names::SHOW_CHANNEL_SELECT}},
    {Names::MOBILE_SHOW_HOME_VIEW, {Names::SHOW_CHANNEL_SELECT}},
    {Names::MOBILE_SHOW_TOPMENU_VIEW, {Names::SHOW_TOPMENU_VIEW}},
    {Names::MOBILE_SHOW_PLAYERLIST_VIEW,
     {Names::SHOW_FANDC_VIEW, Names::SHOW_ROOM_INFO_VIEW, Names::SHOW_ROOM_ALL, Names::SHOW_FRIEND_VIEW,
      Names::SHOW_TALK_VIEW}},
    {Names::MOBILE_SHOW_CHANNEL_VIEW, {Names::SHOW_HALL_ALL}},
    {Names::MOBILE_SHOW_FREE_MODEL_VIEW, {Names::SHOW_CHANNEL_ALL}},
    {Names::MOBILE_SHOW_STORE_VIEW, {Names::SHOW_STORE_VIEW}},
    {Names::MOBILE_DISPOSE_STORE_VIEW, {Names::DISPOSE_STORE_VIEW}},
    {Names::MOBILE_SHOW_PERSON_VIEW, {Names::SHOW_INFO_VIEW}},
};

} // namespace

std::vector<std::string> UIMainMediator::listNotificationInterests() {
    std::vector<std::string> names{Names::SHOW_LOGIN_VIEW, Names::SHOW_CONTAINER_VIEW, Names::DISPOSE_CONTAINER_VIEW,
                                   Names::SHOW_FANDC_VIEW, Names::DISPOSE_FANDC_VIEW};
    // A new row in the table is heard without any change here.
    for (const Answer& answer : answers) names.push_back(answer.heard);
    return names;
}

void UIMainMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const auto hide = [](const auto& layer) {
        if (layer) layer->leaveParent();
    };
    if (name == Names::SHOW_LOGIN_VIEW) return drawAhead();
    if (name == Names::SHOW_CONTAINER_VIEW) return showContainer();
    if (name == Names::SHOW_FANDC_VIEW) return showFriendsAndChat();
    if (name == Names::DISPOSE_CONTAINER_VIEW) return hide(uiManager().containerView);
    if (name == Names::DISPOSE_FANDC_VIEW) return hide(uiManager().fAndCView);
    for (const Answer& answer : answers)
        if (name == answer.heard) sendNotifications(answer.sent, notification.body);
}

/// Draws the lobby's background while the login screen is open, as this takes long.
void UIMainMediator::drawAhead() {
    // The pause lets the login screen come up before the slow drawing begins.
    constexpr int64_t loginShownMs = 100;
    EventLoop::current().after(loginShownMs, [] { LoadManager::getBmpD(ContainerView::GROUND); });
}

void UIMainMediator::showContainer() {
    Ref<ContainerView>& container = uiManager().containerView;
    if (!container) container = make<ContainerView>();
    QMGameEngine::s().scaling = uiManager().lobbyScale();
    fitToStage(container, places::LOBBY.width, places::LOBBY.height);
    UIManager::s().UI_CONTAINER->addAt(container, 0); // below friends and chat, even if these were shown first
}

// During a ladder battle the request is dropped, and a layer that is already shown stays as it is.
void UIMainMediator::showFriendsAndChat() {
    if (ZNetManager::instance().inLadderBattle()) return;
    UIManager& ui = uiManager();
    if (!ui.fAndCView) ui.fAndCView = make<BaseSprite>();
    fitToStage(ui.fAndCView, places::LOBBY.width, places::LOBBY.height);
    Sprite& layers = *UIManager::s().UI_CONTAINER;
    // With the background shown at 0, this layer goes to 1. Without it, the layer takes 0, and
    // `showContainer` moves it up later by inserting the background below.
    layers.addAt(ui.fAndCView, ui.containerView && ui.containerView->parent() ? 1 : 0);
}

// --- What models ask of it ---------------------------------------------------------------------------------------

bool hasDesktopLobby() { return static_cast<bool>(UIManager::instance().containerView); }

// Does nothing without a desktop lobby, so callers needn't ask which lobby is open.
void lockLobby(bool locked) {
    if (const auto container = UIManager::instance().containerView)
        container->pointer = container->childPointer = !locked;
}

} // namespace qm
