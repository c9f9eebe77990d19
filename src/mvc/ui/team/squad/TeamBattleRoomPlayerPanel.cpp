/*
 * Shows a squad's members in up to six places and offers the buttons that fit the player's part in
 * it. `_players` is the source for the captain, the player's own record and the button states; the
 * places only display it. `initData` fills the panel, and later calls change one member, a status
 * or the search and then redraw what depends on it. The squad's size is read from
 * `TeamBattleHallPanel`, so `type` there must be set before `initData`. Clicks leave as
 * `TeamEvents`, except quitting, which is a notification.
 */
#include "mvc/ui/team/squad/TeamBattleRoomPlayerPanel.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/squad/TeamBattleHallPanel.h"
#include "mvc/ui/team/squad/TeamRoomPlayerItem.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(TeamBattleRoomPlayerPanel)

void TeamBattleRoomPlayerPanel::built() {
    BaseObject::built();
    btnQuit->setLabel(lang("quitBattle"));
    btnQuit->clickHandler = guarded(this, [] { sendNotification(Names::LEAVE_TEAM_BATTLE_ROOM_VIEW); });
    const struct {
        const Ref<TextButton>& button;
        std::string label;
        const char* event;
    } buttons[] = {
        {btnStart, lang("startBattle"), TeamEvents::START_MATCH},
        {btnCancel, lang("cancelMatch"), TeamEvents::CANCEL_MATCH},
        {btnReady, text("ready"), TeamEvents::READY_CLICK},
        {btnNoReady, text("cancel_ready"), TeamEvents::CREADY_CLICK},
    };
    // Each handler copies `event`, because the local array is gone by the time of a click.
    for (const auto& one : buttons) {
        one.button->setLabel(one.label);
        one.button->clickHandler = guarded(this, [this, event = one.event] { dispatchEvent(make<TeamEvents>(event)); });
    }
    // `btnReady` isn't in this list; it keeps its state until `showButtons` decides for all five.
    for (const Ref<TextButton>& button : {btnStart, btnQuit, btnNoReady, btnCancel}) button->setVisible(false);
    txtTip->setText(lang("teamBattleTip"));
    txtSearchTip->setText(lang("searchOtherTeam"));
    txtSearchTip->setVisible(false);
    setFramed(true);
}

void TeamBattleRoomPlayerPanel::destroy() {
    setFramed(false);
    BaseObject::destroy();
}

// --- Who is in it ------------------------------------------------------------------------------------------------

Ref<SdMBcIf> TeamBattleRoomPlayerPanel::member(const std::string& account) const {
    // Records without an `aid` are skipped, so a member found here has one. `startReady` relies on
    // that.
    for (const Ref<SdMBcIf>& one : _players.items())
        if (one->aid && one->aid->aid == account) return one;
    return {};
}
Ref<SdMBcIf> TeamBattleRoomPlayerPanel::own() const { return member(QMGameEngine::s().chaPlayer->account); }
// False also while the player isn't in the list.
bool TeamBattleRoomPlayerPanel::leads() const {
    const Ref<SdMBcIf> player = own();
    return player && player->iC;
}
Ref<TeamRoomPlayerItem> TeamBattleRoomPlayerPanel::placeOf(const std::string& account) const {
    for (const Ref<TeamRoomPlayerItem>& place : places())
        if (place->player() && place->player()->aid->aid == account) return place;
    return {};
}

void TeamBattleRoomPlayerPanel::initData(const List<Ref<SdMBcIf>>& players) {
    _players = players;
    // `i` counts down from the squad's size. With 3 members it is 3, 2, 1 at the first three
    // places, which stay open, and 0, -1, -2 at the rest, which are disabled. This comes before
    // `showMembers`, which stops at the first disabled place.
    for (int32_t i = membersOf(TeamBattleHallPanel::s().type); const Ref<TeamRoomPlayerItem>& place : places())
        place->setDisable(i-- <= 0);
    showMembers();
    showButtons();
    showSquad();
}

void TeamBattleRoomPlayerPanel::showMembers() {
    for (int32_t i = 0; const Ref<TeamRoomPlayerItem>& place : places()) {
        if (place->disable()) break;
        const Ref<SdMBcIf> shown = _players.get(i++);
        // A figure is drawn again only if the place gets a different member. When B leaves A, B,
        // C, the second place gets C and the third is emptied.
        if (place->player() != shown || !shown) place->initData(shown);
        else if (shown->iC) place->addPlayer(shown); // he may have become the captain just now
        // Comes after the place has its member, because `setHost` looks at him to decide on the
        // kick button.
        place->setHost(leads());
    }
}

void TeamBattleRoomPlayerPanel::showSquad() {
    constexpr int32_t firstOfSix = 18;
    const SquadSize size = TeamBattleHallPanel::s().type;
    // Squads of six are numbered from 19 on, but shown from 1: `sid` 20 appears as number 2.
    // Squads of three show `sid` itself.
    const int32_t number = size == SquadSize::SIX ? sid - firstOfSix : sid;
    std::string captain;
    for (const Ref<SdMBcIf>& one : _players.items())
        if (one->iC && captain.empty()) captain = one->n;
    txtTeamName->setText(QMGameEngine::s().chaPlayer->teamName);
    txtSquadName->setText(nameOf(size) + " " + lang("NOTeamName", lang("number_" + toText(number))) + " " +
                          lang("teamSquadName", captain));
}

void TeamBattleRoomPlayerPanel::showWins(int32_t inRow) { txtWinTime->setText(lang("comboo", inRow)); }

void TeamBattleRoomPlayerPanel::addPlayer(const Ref<SdMBcIf>& member) {
    // Takes the first open, empty place; if there is none, the member isn't displayed.
    for (const Ref<TeamRoomPlayerItem>& place : places()) {
        if (place->player() || place->disable()) continue;
        place->addPlayer(member);
        place->setHost(leads());
        break;
    }
    showWins(0);
}

void TeamBattleRoomPlayerPanel::removePlayer(const LvSdBc& left) {
    // The new captain is marked before the leaver is removed, so that `kickPlayer` already draws
    // him as captain and `leads` gives the new answer.
    if (const Ref<SdMBcIf> captain = left.ca ? member(left.ca->aid) : Ref<SdMBcIf>()) captain->iC = true;
    if (left.a) kickPlayer(left.a->aid);
    showSquad();
    showWins(0);
    // The search state stays as it is; the call refreshes places and buttons, so a player who has
    // just become captain gets the captain's buttons.
    setMatch(_matching);
}

void TeamBattleRoomPlayerPanel::kickPlayer(const std::string& account) {
    // An account that isn't in the list changes nothing there; the places are still brought up to
    // date.
    if (const Ref<SdMBcIf> gone = member(account)) _players.remove(gone);
    showMembers();
}

// --- Who is ready ------------------------------------------------------------------------------------------------

void TeamBattleRoomPlayerPanel::startReady(int32_t status) {
    const Ref<SdMBcIf> player = own();
    if (!player) return;
    // Must be stored before `showButtons`, which reads `st` from this record.
    player->st = status;
    if (const Ref<TeamRoomPlayerItem> place = placeOf(player->aid->aid)) place->setReady(status);
    showButtons();
}
void TeamBattleRoomPlayerPanel::cancelReady(int32_t status) { startReady(status); }

void TeamBattleRoomPlayerPanel::setReady(const std::string& account, int32_t status) {
    // For another member only the place changes. `checkStart` counts `st` in the list, so the
    // caller must have stored the new status there first.
    if (const Ref<TeamRoomPlayerItem> place = placeOf(account)) place->setReady(status);
    if (account == QMGameEngine::s().chaPlayer->account && !leads()) cancelReady(status);
    checkStart();
}

void TeamBattleRoomPlayerPanel::checkStart() {
    constexpr int32_t fights = 2;
    // One member with status 2 is enough to block the start. Members who aren't ready don't block
    // it here.
    if (leads()) btnStart->setDisable(std::ranges::count(_players.items(), fights, &SdMBcIf::st) > 0);
}

// --- The search --------------------------------------------------------------------------------------------------

void TeamBattleRoomPlayerPanel::showButtons() {
    const Ref<SdMBcIf> player = own();
    // Status 2 counts as ready too. A player missing from the list is treated as a member who
    // isn't ready.
    const bool captain = leads(), ready = player && player->st != 0;
    btnStart->setVisible(captain && !_matching);
    btnQuit->setVisible(captain && !_matching);
    btnCancel->setVisible(captain && _matching);
    btnReady->setVisible(!captain && !ready && !_matching);
    // During a search a member sees this button whatever his status, but disabled, so he can't
    // withdraw until the search ends.
    btnNoReady->setVisible(!captain && (ready || _matching));
    btnNoReady->setDisable(_matching);
}

void TeamBattleRoomPlayerPanel::setMatch(bool match) {
    constexpr double dimmed = 0.5;
    _matching = match;
    if (match) _since = QMGameEngine::getServerTime();
    txtSearchTip->setVisible(match);
    txtTip->setVisible(!match);
    for (const Ref<TeamRoomPlayerItem>& place : places()) {
        // Disabled places stay inactive after the search as well.
        place->setInteractiveEnable(!match && !place->disable());
        place->setAlpha(match ? dimmed : 1);
    }
    if (!match && leads()) sendNotification(Names::MENU_STATUS, false);
    showButtons();
}

void TeamBattleRoomPlayerPanel::advance() {
    BaseObject::advance();
    if (!_matching) return txtTime->setText("");
    _server.look();
    // Server times are in milliseconds. The lower bound of 0 keeps the display from going negative
    // if the server time falls behind `_since`.
    const int64_t seconds = std::max<int64_t>(0, toInt64((QMGameEngine::getServerTime() - _since) / 1000));
    const auto digits = [](int64_t value) { return (value < 10 ? "0" : "") + toText(value); };
    // 125 seconds give "02:05". Minutes aren't turned into hours: 3600 seconds give "60:00".
    txtTime->setText(lang("duringTime", digits(seconds / 60) + ":" + digits(seconds % 60)));
}

void TeamBattleRoomPlayerPanel::updateWeapon(const std::string& weapon) {
    if (const Ref<TeamRoomPlayerItem> place = placeOf(QMGameEngine::s().chaPlayer->account))
        place->updateWeapon(weapon);
}

} // namespace qm
