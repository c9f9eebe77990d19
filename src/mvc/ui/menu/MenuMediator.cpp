/*
 * Turns the menu's clicks into notifications that open screens, passes news from elsewhere on to
 * the menu view, and finds the way back. A feature screen replaces the screens of a scene, while
 * the scene state still tells which scene lies below. The return button therefore first closes
 * such an overlay and shows the scene again, and only a press without an overlay leaves the scene.
 * Tables hold the notifications for each scene, except for scenes that are left through their
 * proxies. The menu view must be in the UI manager before this mediator is registered.
 */
#include "mvc/ui/menu/MenuMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/events/MenuEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/achievement/AchiProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/info/InfoView2.h"
#include "mvc/ui/menu/IMenuView.h"
#include "mvc/ui/menu/MenuScreens.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/Sprite.h"

namespace qm {

using Scenes = SceneStateConstants;

namespace {

struct Opening {
    const char* event;
    std::initializer_list<const char*> notifications;
};
/// The buttons that only open something.
constexpr Opening openings[] = {
    {MenuEvent::SET_CLICK, {Names::SHOW_SET_VIEW}},
    {MenuEvent::TOP_CLICK, {Names::SHOW_TOP_VIEW}},
    {MenuEvent::PRODUCE_CLICK, {Names::SHOW_PRODUCE_VIEW}},
    {MenuEvent::ACT_CLICK, {Names::SHOW_ACT_VIEW}},
    {MenuEvent::VIP_CLICK, {Names::SHOW_VIP_VIEW}},
    {MenuEvent::SHOOTING_CLICK, {Names::SHOW_SHOOTING_VIEW}},
    {MenuEvent::MAIL_CLICK, {Names::SHOW_MAIL_VIEW, Names::RECEIVE_ALL_MAIL}},
    {MenuEvent::AMBER_CLICK, {Names::SHOW_AMBER_VIEW}},
    {MenuEvent::CHIRP_BONDING_CLICKED, {Names::CHIRP_BONDING_PANEL_OPEND}},
    {MenuEvent::CHIRP_CUSTOMER_CLICK, {Names::CHIRP_SERVICE_OPEN}},
};

// A row of the tables below, which `sendFor` searches by scene state.
struct Scene {
    int32_t state;
    std::initializer_list<const char*> notifications;
};
/// The notifications that show a scene again when the overlay above it has closed.
constexpr Scene reopenings[] = {
    {Scenes::ROOM_STATE, {Names::SHOW_LOAD_VIEW, Names::SHOW_ROOM_INFO_VIEW, Names::SHOW_ROOM_ALL}},
    {Scenes::HALL_STATE, {Names::SHOW_LOAD_VIEW, Names::SHOW_HALL_ALL}},
    {Scenes::CHANNEL_STATE, {Names::SHOW_LOAD_VIEW, Names::SHOW_CHANNEL_ALL}},
    {Scenes::LADDER_SINGLE_MATCH_STATE, {Names::SHOW_LOAD_VIEW, Names::SHOW_LADDER_SM_VIEW}},
    {Scenes::LADDER_TEAM_MATCH_STATE, {Names::SHOW_LOAD_VIEW, Names::SHOW_LADDER_TM_VIEW}},
    {Scenes::CHANNEL_SELECT_STATE, {Names::SHOW_CHANNEL_SELECT}},
    {Scenes::RACE_STATE, {Names::SHOW_RACE_VIEW, Names::SHOW_TALK_VIEW}},
    {Scenes::TEAM_BATTLE_HALL_STATE, {Names::SHOW_TEAM_BATTLE_HALL}},
    {Scenes::TEAM_BATTLE_ROOM_STATE, {Names::RETURN_TEAM_BATTLE_ROOM_VIEW}},
    {Scenes::TEAM_BATTLE_SELECT_STATE, {Names::SHOW_TEAM_BATTLE_SELECT}},
};
/// The notifications that leave a scene. Rooms, halls and competitions aren't listed, because `leaveScene` leaves them
/// by calling their proxies.
constexpr Scene leavings[] = {
    {Scenes::LADDER_SINGLE_MATCH_STATE, {Names::SHOW_LOAD_VIEW, Names::SHOW_CHANNEL_ALL}},
    {Scenes::LADDER_TEAM_MATCH_STATE, {Names::LADDER_TM_GO_CHANNEL}},
    {Scenes::CHANNEL_STATE, {Names::SHOW_CHANNEL_SELECT}},
    {Scenes::TEAM_BATTLE_HALL_STATE, {Names::DISPOSE_TEAM_BATTLE_HALL, Names::SHOW_TEAM_BATTLE_SELECT}},
    {Scenes::TEAM_BATTLE_ROOM_STATE, {Names::LEAVE_TEAM_BATTLE_ROOM_VIEW}},
    {Scenes::TEAM_BATTLE_SELECT_STATE, {Names::DISPOSE_TEAM_BATTLE_SELECT, Names::SHOW_CHANNEL_SELECT}},
};

// Sends the notifications of the row that belongs to the current scene. A state without a row
// sends nothing.
template <size_t count>
void sendFor(const Scene (&table)[count]) {
    // Leaving a single ladder match, for example, shows the channel, whose row stands further down
    // in `leavings`. Compared with the changed state, that row would match too, and one press
    // would go back two steps.
    const int32_t state = Scenes::state(); // a copy, as the notifications change the state
    for (const Scene& row : table)
        if (row.state == state) sendNotifications(row.notifications);
}

} // namespace

// --- Notifications -----------------------------------------------------------------------------------------------

std::vector<std::string> MenuMediator::listNotificationInterests() {
    return {Names::MENU_STATUS,    Names::MENU_DISABLE_TIP, Names::RESET_MENU_INFO,   Names::GO_WAREHOUSE,
            Names::REFRESH_BUFF,   Names::RESET_NAME,       Names::REFRESH_BTN,       Names::RESET_HEAD,
            Names::SHOW_NEW_ITEMS, Names::SHOW_NEW_MISSION, Names::CHECK_NEW_MISSION, Names::SELECT_STORE_PAGE};
}

// Works in two parts. What comes before the null check also works without a menu, and the rest
// only passes values on to the view. `MENU_STATUS` and `REFRESH_BUFF` have an effect in both
// parts, so their first lines must not return.
void MenuMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    if (name == Names::GO_WAREHOUSE) return onWarehouse();
    if (name == Names::CHECK_NEW_MISSION) return taskProxy()->checkNewMission();
    if (name == Names::SELECT_STORE_PAGE)
        return openOverScene(Names::SHOW_STORE_VIEW, Value::record({{"mainTab", body["mainTab"].toInt32()},
                                                                    {"subTab", body["subTab"].toInt32()}}));
    // Read by `onTeam`: with this flag set, a click opens the clan screen anew even if it is
    // already showing.
    if (name == Names::MENU_STATUS) teamProxy()->needRefresh = true;
    if (name == Names::REFRESH_BUFF && uiManager().infoView) uiManager().infoView->showBuff();

    Ref<IMenuView> menu = uiManager().menuView;
    if (!menu) return;
    if (name == Names::MENU_STATUS) menu->setStatus(body.isTrue());
    else if (name == Names::MENU_DISABLE_TIP) menu->setDisableTip(body.toInt32());
    else if (name == Names::RESET_MENU_INFO) menu->resetInfo();
    else if (name == Names::REFRESH_BUFF) menu->refreshBuff();
    else if (name == Names::RESET_NAME) menu->showName();
    else if (name == Names::REFRESH_BTN) menu->swapBtnStatus();
    else if (name == Names::RESET_HEAD) menu->resetHead();
    else if (name == Names::SHOW_NEW_ITEMS) menu->showNewItem(warehouseProxy()->hasNewItem());
    else if (name == Names::SHOW_NEW_MISSION) menu->showNewMission(taskProxy()->hasNewMision);
}

// --- Life --------------------------------------------------------------------------------------------------------

void MenuMediator::onRegister() {
    // The timer asks once a minute (60000 ms). The check right after the menu appears doesn't come
    // from here but from `UIMenuMediator::showMenu`.
    timer_ = make<Timer>(CHECK_INTERVAL);
    timer_->addEventListener(Timer::TIMER, bind(this, &MenuMediator::onCheck));
    timer_->start();

    // `IMenuView` has no listeners of its own, so the cast reaches the dispatcher in the same
    // object. Listeners are attached only here: a menu put into the UI manager later would get no
    // answer to its clicks.
    Ref<EventDispatcher> menu = uiManager().menuView.as<EventDispatcher>();
    if (!menu) return;
    menu->addEventListener(MenuEvent::RETURN_CLICK, bind(this, &MenuMediator::onReturn));
    menu->addEventListener(MenuEvent::WAREHOUSE_CLICK, bind(this, &MenuMediator::onWarehouse));
    menu->addEventListener(MenuEvent::STORE_CLICK, bind(this, &MenuMediator::onStore));
    menu->addEventListener(MenuEvent::TEAM_CLICK, bind(this, &MenuMediator::onTeam));
    menu->addEventListener(MenuEvent::ACHI_CLICK, bind(this, &MenuMediator::onAchi));
    menu->addEventListener(MenuEvent::TASK_CLICK, bind(this, &MenuMediator::onTask));
    menu->addEventListener(MenuEvent::INFO_CLICK, Function<void()>(showOwnProfile));
    // The lambda may keep a reference to the row after the loop has ended, because `openings`
    // exists as long as the program runs.
    for (const Opening& opening : openings)
        menu->addEventListener(opening.event, guarded(this, [&opening] { sendNotifications(opening.notifications); }));
}

void MenuMediator::onRemove() {
    // Only the timer needs to be ended here. The menu that holds the click listeners is destroyed
    // along with this mediator in `UIMenuMediator::disposeMenu`.
    timer_->stop();
    timer_ = nullptr;
}

// The notification comes back to `handleNotification` of this class, so the timer and other
// senders share one path to the task proxy.
void MenuMediator::onCheck() { sendNotification(Names::CHECK_NEW_MISSION); }

// --- Feature screens ---------------------------------------------------------------------------------------------

void MenuMediator::openOverScene(const char* show, const Value& body) {
    // Must come before `show` is sent: it picks what to close by the scene and overlay states, and
    // these have to describe the old screens still.
    closeSceneScreens();
    sendNotification(Names::DISPOSE_ROOM_INFO_VIEW);
    sendNotification(Names::RESET_CHATVIEW_VIESIBLE, false);
    sendNotification(show, body);
}

void MenuMediator::onWarehouse() { openOverScene(Names::SHOW_WAREHOUSE_VIEW); }
void MenuMediator::onStore() { openOverScene(Names::MOBILE_SHOW_STORE_VIEW); }
void MenuMediator::onTeam() {
    // A click on the clan button while the clan is open does nothing, unless its data has to be
    // fetched again.
    if (Scenes::fuState() != Scenes::TEAM_STATE || teamProxy()->needRefresh) openOverScene(Names::SHOW_TEAM_VIEW);
}

void MenuMediator::onAchi() {
    // The screen is opened by the reply and not by the click, so the achievements are asked for
    // before it appears.
    achiProxy()->getPlayerAchis(awaitHere([] { sendNotification(Names::SHOW_ACHI_VIEW); }));
}

void MenuMediator::onTask() {
    // The missions open even if the player has changed to another screen before the reply comes. If a battle has begun
    // by then, this mediator no longer exists, and the missions stay closed.
    showBusy();
    // The weak reference doesn't keep the mediator alive while the request runs. `closeBusy` comes
    // before the check, so that the busy sign also goes away when the missions stay closed.
    taskProxy()->getExchanged([menu = WeakRef<MenuMediator>(Ref(this))](int32_t) {
        closeBusy();
        const Ref<MenuMediator> self = menu.lock();
        if (self && uiManager().menuView) self->sendNotification(Names::SHOW_TASK_VIEW);
    });
}

// --- The way back ------------------------------------------------------------------------------------------------

void MenuMediator::onReturn() {
    // Has to run before the overlay state is cleared, because it reads that state. Example: with
    // the store open in a hall, the first press closes the store and shows the hall again. The
    // second finds no overlay and exits the hall.
    const bool overScene = closeOverlay();
    Scenes::setFuState(0); // first, as some scenes don't open while an overlay is set
    if (overScene) sendFor(reopenings);
    else leaveScene();
    Ref<IMenuView> menu = uiManager().menuView;
    if (!menu) return;
    // The view counts its buttons from 1, so 0 matches none and clears the selection.
    menu->selectedIndex(0);
    if (const auto view = menu.as<Sprite>()) Input::replaced(*view); // so that a double click goes back only one step
}

// Returns whether one of these overlays was set. Any other overlay state gives false, upon which
// `onReturn` leaves the scene itself.
bool MenuMediator::closeOverlay() {
    switch (Scenes::fuState()) {
    case Scenes::WAREHOUSE_STATE: sendNotification(Names::DISPOSE_WAREHOUSE_VIEW); return true;
    case Scenes::STORE_STATE: sendNotification(Names::DISPOSE_STORE_VIEW); return true;
    case Scenes::TEAM_STATE: sendNotification(Names::DISPOSE_TEAM_VIEW); return true;
    default: return false;
    }
}

// Rooms, halls and races are left by their proxies, the first two with the busy sign up before the
// call. Each `return` ends the method, so no case runs into the next. All other scenes are looked
// up in `leavings`, where a scene without a row stays as it is.
void MenuMediator::leaveScene() {
    switch (Scenes::state()) {
    case Scenes::ROOM_STATE: showBusy(); return roomProxy()->leaveRoom();
    case Scenes::HALL_STATE: showBusy(); return hallProxy()->exitHall();
    case Scenes::RACE_STATE: return raceProxy()->leaveRace();
    default: sendFor(leavings);
    }
}

} // namespace qm
