/*
 * Connects the room screens with RoomProxy in both directions: notifications refresh the open
 * screen, and events from the screens become calls on the proxy. Listeners are attached in
 * onRegister to the screens that UIManager holds at that moment, so a screen must be stored there
 * before this mediator is registered. fillRoom gives the desktop screen its first data;
 * UPDATE_ROOM_LIST refreshes it afterwards. In a survival room, showTip can lead on to showKcTip;
 * their two panels live outside the screen and are closed along with the mediator.
 */
#include "mvc/ui/room/RoomMediator.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "constants/GameStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/RoomEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/survivalbox/SurvivalProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/Confirm.h"
#include "mvc/ui/mobileRoom/MobilePlayerListView.h"
#include "mvc/ui/mobileRoom/RoomLeftView.h"
#include "mvc/ui/room/IRoomView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/loop/Clock.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

namespace {

constexpr int32_t FIGHTING = 2;
constexpr int64_t SIDE_PAUSE = 500; // ms

template <class Panel>
void closePanel(Ref<Panel>& panel) {
    // The member is emptied before dispose, so a second call, even one made during dispose, finds
    // nothing to close.
    if (Ref<Panel> open = std::exchange(panel, nullptr)) open->dispose();
}

std::string priceOf(const CommodityVO& goods) {
    switch (goods.currencyType()) {
    case CurrencyTypeConstants::GOLD: return goods.gold().get(0) + text("youxibi");
    case CurrencyTypeConstants::REALMONEY: return goods.realMoney().get(0) + text("rmb");
    case CurrencyTypeConstants::INTEGRAL: return goods.integral.get(0) + text("jifen");
    default: return "";
    }
}

/// Returns the language key of a warning if the storage is full or has only one free place left; else null.
const char* storageWarning(const WarehouseProxy& warehouse) {
    // Full is tested before low, and weapons before props: one free weapon place and no prop place
    // gives shengcun_ob_djfull, not shengcun_ob_wealow. If more is stored than the size allows,
    // the difference is negative and counts as full.
    const int32_t weapons = warehouse.weaponSize - warehouse.getCurrWeaponSize();
    const int32_t props = warehouse.propSize - warehouse.getCurrPropsSize();
    return weapons <= 0   ? "shengcun_ob_weafull"
           : props <= 0   ? "shengcun_ob_djfull"
           : weapons == 1 ? "shengcun_ob_wealow"
           : props == 1   ? "shengcun_ob_djlow"
                          : nullptr;
}

Ref<PlayerBattleVO> ownEntry(const RoomProxy& model) {
    // The list is keyed by bID as text. Callers must cope with null, as the user may not be in it.
    return model.players.getValue(toText(QMGameEngine::s().chaPlayer->bID));
}

} // namespace

// --- Notifications -----------------------------------------------------------------------------------------------

std::vector<std::string> RoomMediator::listNotificationInterests() {
    // handleNotification ends in plain else branches, so a name added here without a branch of its
    // own would be treated like RESET_READY.
    return {Names::START_GAME,        Names::OTHER_START_GAME, Names::UPDATE_ROOM_LIST,
            Names::RESET_ROOM_BUTTON, Names::RESET_READY,      Names::UPDATE_ROOM_RIGHT_INFO_VIEW,
            Names::CHANGE_ROOM_MODE,  Names::SHOW_ROOM_LIST,   Names::INIT_ROOM_LIST,
            Names::RESET_ROOM_TIME};
}

void RoomMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::START_GAME) {
        closePanels();
    } else if (name == Names::UPDATE_ROOM_RIGHT_INFO_VIEW) {
        showTip();
    } else if (name == Names::SHOW_ROOM_LIST || name == Names::INIT_ROOM_LIST) {
        fillRoom();
    } else if (name == Names::UPDATE_ROOM_LIST) {
        const Ref<RoomVO>& room = roomProxy()->room;
        if (!room) return;
        if (room->isHost && room->mode->roomState != FIGHTING) roomProxy()->startOprTimer();
        // Both screens are refreshed here if present; for the names further down, the desktop
        // screen has precedence.
        if (const auto mobile = uiManager().mobilePlayerListView) mobile->updatePlayerList(roomProxy()->players, room);
        if (const auto view = uiManager().roomView) view->updateRoomPlayers(roomProxy()->players, room);
        sendNotification(Names::OPEN_ROOM_RIGHT_INFO_SET);
    } else if (const auto view = uiManager().roomView) {
        if (name == Names::OTHER_START_GAME) view->setGameBtnTitle();
        else if (name == Names::CHANGE_ROOM_MODE) view->changeRoomMode();
        else if (name == Names::RESET_ROOM_TIME) view->showRoomTime(notification.body.toInt32());
        else if (name == Names::RESET_ROOM_BUTTON) view->resetButtons();
        else view->setReadyStatus();
    } else if (const auto mobile = uiManager().mobilePlayerListView) {
        // The mobile screen gets no countdown, so RESET_ROOM_TIME is dropped; RESET_ROOM_BUTTON
        // and RESET_READY both end in setReadyStatus.
        if (name == Names::OTHER_START_GAME) mobile->setGameBtnTitle();
        else if (name == Names::CHANGE_ROOM_MODE) mobile->changeRoomMode();
        else if (name != Names::RESET_ROOM_TIME) mobile->leftPanel->setReadyStatus();
    }
}

void RoomMediator::onRegister() {
    if (const auto view = uiManager().mobilePlayerListView) {
        view->addEventListener(RoomEvent::CHANGE_TEAM, bind(this, &RoomMediator::changeTeam));
        listen(*view);
    }
    if (const auto view = uiManager().roomView.as<EventDispatcher>()) {
        view->addEventListener(RoomEvent::SELECTE_TEAM, bind(this, &RoomMediator::selectTeam));
        view->addEventListener(RoomEvent::KICK_CLICK, bind(this, &RoomMediator::kickClick));
        view->addEventListener(RoomEvent::INVITE_CLICK, bind(this, &RoomMediator::inviteClick));
        view->addEventListener(RoomEvent::CONVERT_CLICK, bind(this, &RoomMediator::convertClick));
        hearMenus(*view);
        listen(*view);
    }
}

void RoomMediator::listen(EventDispatcher& view) {
    view.addEventListener(RoomEvent::READY_CLICK, bind(this, &RoomMediator::readyClick));
    view.addEventListener(RoomEvent::START_GAME, bind(this, &RoomMediator::startClick));
}

/// Closes the panels, because nothing would answer their buttons any more, and they cover the whole lobby.
void RoomMediator::onRemove() { closePanels(); }

void RoomMediator::closePanels() {
    closePanel(kcPanel_);
    closePanel(tip_);
}

// --- Both room screens -------------------------------------------------------------------------------------------

/// Whether the player may change sides. He may not while he is ready, except for the host, who always is.
bool RoomMediator::mayChangeSide() const {
    // The toast is shown in here, so callers just return on false. A user without an entry may
    // pass.
    Ref<PlayerBattleVO> own = ownEntry(*roomProxy());
    if (!own || own->isHost || own->status != PlayerBattleVO::PREPARED) return true;
    showToast("cancel_ready_tip");
    return false;
}

/// Moves the player to the other side. The mobile screen's event doesn't name a side.
void RoomMediator::changeTeam(RoomEvent& event) {
    if (!mayChangeSide()) return;
    Ref<PlayerBattleVO> own = ownEntry(*roomProxy());
    // From CONQUEROR he goes to REVENGER; from elsewhere, or without an entry, to CONQUEROR.
    event.team = own && own->team == PlayerBattleVO::CONQUEROR ? PlayerBattleVO::REVENGER : PlayerBattleVO::CONQUEROR;
    roomProxy()->selectTeam(event.team);
}

void RoomMediator::readyClick(RoomEvent& event) {
    sendNotification(Names::MENU_STATUS, true);
    roomProxy()->ready(event.status);
}

void RoomMediator::startClick() {
    showBusy();
    const RoomVO& room = *roomProxy()->room;
    // Fighting is tested first, so that a host too joins the battle under way instead of starting
    // one.
    if (room.mode->roomState == FIGHTING) roomProxy()->joinBattle();
    else if (room.isHost) roomProxy()->startGame();
}

// --- A survival battle with a full storage -----------------------------------------------------------------------

void RoomMediator::showTip() {
    RoomProxy& model = *roomProxy();
    // The flag lives in the proxy, so the warning isn't repeated just because this mediator was
    // created anew. It is set only when a warning is due, so a call that finds enough space
    // doesn't use it up.
    if (model.isSurvivalTip || model.room->mode->modeId != RoomMode::SURVIVAL) return;
    const char* warning = storageWarning(*warehouseProxy());
    if (!warning) return;
    model.isSurvivalTip = true;
    tip_ = make<SurvivalConfirm>();
    tip_->setText(text(warning));
    UIManager::s().ALERT_CONTAINER->add(tip_);
    // Declining just closes the panel. Accepting runs the lock check, which is handed showKcTip as
    // its callback.
    tip_->setRightClick(guarded(this, [this] { closePanel(tip_); }));
    tip_->setLeftClick(guarded(this, [this] {
        closePanel(tip_);
        warehouseProxy()->checkWarehouseLock(bind(this, &RoomMediator::showKcTip));
    }));
}

void RoomMediator::showKcTip() {
    Ref<CommodityVO> storage = PropConfig::instance().getCommodity(PropIDConstants::KC);
    kcPanel_ = make<Confirm>();
    // The price is left blank if the configuration has no such goods.
    kcPanel_->setText(text("storage_open", storage ? priceOf(*storage) : ""));
    UIManager::s().ALERT_CONTAINER->add(kcPanel_);
    kcPanel_->setRightClick(guarded(this, [this] { closePanel(kcPanel_); }));
    kcPanel_->setLeftClick(guarded(this, [this] {
        // With the panel gone before the request is sent, a second click can't send it again.
        closePanel(kcPanel_);
        showBusy();
        warehouseProxy()->kcWarehouseOrPack({}, 0);
    }));
}

// --- The desktop room screen -------------------------------------------------------------------------------------

void RoomMediator::fillRoom() {
    const Ref<RoomProxy> model = roomProxy();
    const Ref<RoomVO> room = model->room;
    // The user may be out of the room by the time the list is shown; he then goes to the hall and
    // the rest is skipped.
    if (!room || model->players.size() == 0) return model->goHall();
    if (const auto view = uiManager().roomView) view->initData(model->players, room);
    QMGameEngine::s().gameState = GameStateConstants::ModuleState;
    closeBusy();
    if (room->isHost && room->mode->roomState != FIGHTING) model->startOprTimer();
    const Ref<PlayerBattleVO> own = ownEntry(*model);
    // A guest who enters with a status above UNPREPARED needs the menu state that readyClick would
    // otherwise have sent.
    if (!room->isHost && own && own->status > PlayerBattleVO::UNPREPARED) sendNotification(Names::MENU_STATUS, true);
    showTip();
}

void RoomMediator::selectTeam(RoomEvent& event) {
    // These checks are for the user's own move; an event that carries datas skips them.
    if (!event.datas) {
        Ref<PlayerBattleVO> own = ownEntry(*roomProxy());
        // A click on his own side ends before the time is noted, so it doesn't delay a real
        // change.
        if (own && own->team == event.team) return;
        const int64_t now = Clock::runtimeMs();
        // The first attempt passes because no time is stored. After one at 10000 ms, 10300 is
        // ignored without moving the stored time, and 10500 passes.
        if (selectLastTime_ && now - *selectLastTime_ < SIDE_PAUSE) return;
        // Noted before mayChangeSide, so that quick clicks of a ready player don't pile up toasts
        // either.
        selectLastTime_ = now;
        if (!mayChangeSide()) return;
    }
    roomProxy()->selectTeam(event.team);
}

void RoomMediator::kickClick(RoomEvent& event) {
    // Tested again although the view disables its button: with nobody or himself selected, nothing
    // is sent.
    if (event.datas && event.datas->player->address != QMGameEngine::s().chaPlayer->address)
        roomProxy()->kickPlayer(event.datas);
}

void RoomMediator::inviteClick() { sendNotification(Names::SHOW_INVITE_VIEW); }

void RoomMediator::convertClick() {
    // The states in the reply are copied in order into a list of Values, the form in which the
    // notification carries them.
    survivalProxy()->checkCard(awaitHere([](const List<int32_t>& states) {
        std::vector<Value> items;
        for (int32_t state : states.items()) items.emplace_back(state);
        sendNotification(Names::SHOW_SURVIVALREWARD_VIEW, Value::list(std::move(items)));
    }));
}

} // namespace qm
