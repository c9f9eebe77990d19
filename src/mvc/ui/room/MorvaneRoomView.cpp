/*
 * Draws a room as two team lists with buttons and passes the user's choices on as RoomEvents; it
 * changes no room data itself. initData must run before the other updates, because it stores the
 * room and creates both lists; it then goes through updateRoomPlayers, the path that later changes
 * take too. The label of the start button doubles as state: _action holds its language key, and
 * onStart picks the event by it.
 */
#include "mvc/ui/room/MorvaneRoomView.h"

#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/RoomEvent.h"
#include "mvc/ui/room/MorvaneRoomItemView.h"
#include "mvc/ui/room/MorvaneRoomTeamView.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMask.h"
#include "uikit/display/event/ListEvents.h"

namespace qm {

RECORD_TABLE(MorvaneRoomView)

namespace {

constexpr int32_t WAITING = 1, FIGHTING = 2; // states of a room
constexpr int TEAM_PLACES = 6;

// Compares the id with three configured modes. A key that the configuration lacks is skipped, so
// an unknown id gives false.
bool everyoneForHimself(int32_t modeId) {
    for (const char* key : {"gerenjingji", "gerenjingji_juji", "gerenjingji_shouqiang"})
        if (const Ref<ModeConfig> mode = RoomConfig::instance().modes.getValue(key); mode && mode->id == modeId)
            return true;
    return false;
}

} // namespace

void MorvaneRoomView::built() {
    BaseObject::built();
    btnReward->setLabel(text("exchange_btn"));
    btnKick->setLabel(text("kick_btn"));
    btnInvite->setLabel(text("invite_btn"));
    setAction("start_game");
    btnReward->setDisable(true);
    title->setText(text("player_list"));
    addEventListener(VListEvent::CLICK_ITEM, bind(this, &MorvaneRoomView::onItem));
}

void MorvaneRoomView::initData(const HashMap<Ref<PlayerBattleVO>>& players, const Ref<RoomVO>& room) {
    _room = room;
    _roomPlayers = players;
    // The user's own entry is found by bID here and kept; setReadyStatus and onStart later read
    // the status from this same object.
    for (const Ref<PlayerBattleVO>& entry : players.getArray())
        if (entry->player && entry->player->bID == QMGameEngine::s().chaPlayer->bID) _myPlayerInfo = entry;
    _roomModeType = room->modeType();
    showBackground(*room->mode);

    const auto send = [this](const char* event) {
        return Function<void()>(guarded(this, [this, event] { dispatchEvent(make<RoomEvent>(event)); }));
    };
    btnKick->clickHandler = bind(this, &MorvaneRoomView::onKick);
    btnInvite->clickHandler = send(RoomEvent::INVITE_CLICK);
    btnReward->clickHandler = send(RoomEvent::CONVERT_CLICK);
    btnStart->clickHandler = bind(this, &MorvaneRoomView::onStart);
    showRoomID();

    // The lists must exist before updateRoomPlayers below, which uses both without a null check.
    _left = makeTeam(*listLeft, PlayerBattleVO::CONQUEROR);
    _right = makeTeam(*listRight, PlayerBattleVO::REVENGER);
    for (const Ref<Button>& button : {btnstrike, btnstrick1})
        button->clickHandler = {bind(this, &MorvaneRoomView::onTeam), PlayerBattleVO::CONQUEROR};
    for (const Ref<Button>& button : {btnAlliance, btnalliance1})
        button->clickHandler = {bind(this, &MorvaneRoomView::onTeam), PlayerBattleVO::REVENGER};
    updateRoomPlayers(players, room);
}

Ref<MorvaneRoomTeamView> MorvaneRoomView::makeTeam(const Sprite& place, int32_t team) {
    // The placeholder sprite gives the list its place and size. Its height is shared by six rows:
    // 300 high makes rows of 50.
    const auto list = make<MorvaneRoomTeamView>(_room, TEAM_PLACES, place.height() / TEAM_PLACES, team, place.width(),
                                                place.height());
    list->name = team == PlayerBattleVO::CONQUEROR ? "teamLeft" : "teamRight";
    list->setPosition(place.x(), place.y());
    list->addEventListener(VListEvent::CLICK_TEAM, bind(this, &MorvaneRoomView::onFreeArea));
    add(list);
    return list;
}

void MorvaneRoomView::dispose() {
    leaveParent();
    // Both are still null if the screen closes before initData has run.
    for (const auto& team : {_left, _right})
        if (team) team->destroy();
    destroy();
}

// --- The room ----------------------------------------------------------------------------------------------------

void MorvaneRoomView::updateRoomPlayers(const HashMap<Ref<PlayerBattleVO>>& players, const Ref<RoomVO>& room) {
    _room = room;
    resetButtons();
    setGameBtnTitle();
    setReadyStatus();
    MorvaneRoomTeamView::Players left, right;
    for (const Ref<PlayerBattleVO>& entry : players.getArray())
        (entry->team == PlayerBattleVO::CONQUEROR ? left : right).push_back(entry);
    // Pads each side with null entries for free places: four players make six entries, the last
    // two null. A longer side is not cut.
    for (auto* team : {&left, &right}) team->resize(std::max<size_t>(team->size(), TEAM_PLACES));
    followSelected(left, right);
    _left->updateLists(left);
    _right->updateLists(right);
}

/// Keeps the selected player selected when he has got another place. If he has left, selects nobody.
void MorvaneRoomView::followSelected(const std::vector<Ref<PlayerBattleVO>>& left,
                                     const std::vector<Ref<PlayerBattleVO>>& right) {
    // The account is copied before choose clears the selection. It identifies the player, since a
    // refresh may bring another object for him.
    const std::string account = _selectedPlayer ? _selectedPlayer->player->account : "";
    choose(nullptr);
    MorvaneRoomItemView::clearSelected();
    if (account.empty()) return;
    for (const auto* team : {&left, &right})
        for (size_t i = 0; i < team->size(); ++i) {
            if (!(*team)[i] || (*team)[i]->player->account != account) continue;
            choose((*team)[i]);
            // Someone who moved from the left list to the first place on the right is now selected
            // as REVENGER, 0.
            MorvaneRoomItemView::select(team == &left ? PlayerBattleVO::CONQUEROR : PlayerBattleVO::REVENGER,
                                        toInt32(i));
        }
}

void MorvaneRoomView::changeRoomMode() {
    // Refreshed even if the mode type is the same, because the host or the room's state may have
    // changed.
    showButtons();
    if (_roomModeType == _room->modeType()) return;
    _roomModeType = _room->modeType();
    showBackground(*_room->mode);
    _left->changeRoomMode();
    _right->changeRoomMode();
}

void MorvaneRoomView::showBackground(const RoomSetVO& settings) {
    constexpr int32_t off = 0;
    // Takes precedence over balance: an infection room with balanced teams shows bgBio and neither
    // of the other two.
    const bool bio = settings.inEvilChannel() || everyoneForHimself(settings.modeId);
    bgBio->setVisible(bio);
    bgNormal->setVisible(!bio && settings.isBalanceOpen == off);
    bgBalance->setVisible(!bio && settings.isBalanceOpen != off);
}

void MorvaneRoomView::showRoomID() {
    // hID 1 has a name of its own, so the free channels are counted from the next one on: hID 3
    // reads as free channel 2. Evil channels keep their hID.
    const std::string channel = _room->inEvilChannel() ? text("evil_chl") + toText(_room->hID)
                                : _room->hID == 1      ? text("fresherChannel")
                                                       : text("free_chl") + toText(_room->hID - 1);
    txtRoom->setText(channel + "#" + text("room_id") + ":" + toText(_room->id));
}

void MorvaneRoomView::showRoomTime(int32_t timeCount) {
    constexpr int32_t longest = 120;
    // Turns elapsed seconds into remaining ones: 45 gives 75, and from 120 on it stays at 0.
    txtCountDown->setText(text("room_set_countdown") + ":" + toText(std::max(longest - timeCount, 0)) + text("second"));
}

// --- Buttons -----------------------------------------------------------------------------------------------------

void MorvaneRoomView::setAction(std::string_view key) {
    // The key is kept beside the translated label, so that onStart can compare it in any language.
    _action = key;
    btnStart->setLabel(text(key));
}

void MorvaneRoomView::resetButtons() {
    showButtons();
    setReadyStatus();
}

void MorvaneRoomView::showButtons() {
    btnKick->setVisible(_room->isHost && _room->mode->roomState != FIGHTING);
    btnReward->setDisable(!_room->mode->isSurvive());
}

void MorvaneRoomView::setGameBtnTitle() {
    const int32_t state = _room->mode->roomState;
    // A guest in a waiting room gets no label here; setReadyStatus picks his.
    if (state == FIGHTING) setAction("play_game");
    else if (state == WAITING && _room->isHost) setAction("start_game");
}

void MorvaneRoomView::setReadyStatus() {
    // The host has no ready step, and without an entry there is no status to show; the label then
    // stays as it is.
    if (_room->isHost || _room->mode->roomState != WAITING || !_myPlayerInfo) return;
    if (_myPlayerInfo->status == PlayerBattleVO::UNPREPARED) setAction("ready");
    else if (_myPlayerInfo->status == PlayerBattleVO::PREPARED) setAction("cancel_ready");
}

void MorvaneRoomView::onStart() {
    if (_action == "ready" || _action == "cancel_ready") {
        // Asks for the opposite of the current status: 0 if he is prepared, else 1.
        const bool ready = _myPlayerInfo && _myPlayerInfo->status == PlayerBattleVO::PREPARED;
        dispatchEvent(make<RoomEvent>(RoomEvent::READY_CLICK, false, false, ready ? 0 : 1));
    } else {
        // Covers both start_game and play_game; RoomMediator decides by the room's state whether
        // to start or join.
        dispatchEvent(make<RoomEvent>(RoomEvent::START_GAME));
    }
    // Follows the entry's status, not the click, so the label changes once that status has.
    setReadyStatus();
}

void MorvaneRoomView::onKick() {
    const auto event = make<RoomEvent>(RoomEvent::KICK_CLICK);
    event->datas = _selectedPlayer;
    dispatchEvent(event);
}

// --- Teams -------------------------------------------------------------------------------------------------------

void MorvaneRoomView::onTeam(int team) {
    // datas is left unset, which tells RoomMediator::selectTeam that the user himself wants to
    // move.
    const auto event = make<RoomEvent>(RoomEvent::SELECTE_TEAM);
    event->team = team;
    dispatchEvent(event);
}

void MorvaneRoomView::onFreeArea(VListEvent& event) {
    event.stopPropagation();
    choose(nullptr);
    MorvaneRoomItemView::clearSelected();
    onTeam(event.currentTarget.as<MorvaneRoomTeamView>()->listIndex);
}

void MorvaneRoomView::onItem(VListEvent& event) {
    event.stopPropagation();
    choose(event.datas.as<PlayerBattleVO>());
}

/// Selects a player, or nobody. `btnKick` is enabled while somebody other than the player himself is selected.
void MorvaneRoomView::choose(const Ref<PlayerBattleVO>& player) {
    _selectedPlayer = player;
    btnKick->setDisable(!player || player->player->address == QMGameEngine::s().chaPlayer->address);
}

} // namespace qm
