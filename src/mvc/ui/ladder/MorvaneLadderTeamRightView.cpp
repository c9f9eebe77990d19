/*
 * Shows the team's members in six places and runs their common search. initData() takes over the
 * members and the room, and leads() then decides which controls the own player gets: the leader
 * has the lists and the search buttons, the others the ready buttons. A choice by the leader goes
 * out through chosen() as an event, and setModeMap() shows a choice that comes in as ids. The
 * buttons depend on the role, on `ready_` and on whether a search runs, and resetMatchButton()
 * brings them in line.
 */
#include "mvc/ui/ladder/MorvaneLadderTeamRightView.h"

#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/models/room/RoomModes.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/ladder/MorvaneTeamPlayerItem.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/PerWorker.h"
#include "uikit/component/TextButton.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(MorvaneLadderTeamRightView)

namespace {

struct LastTeam : LadderMatchPanel::Last {};

/// The ids that stand for any mode of a category.
constexpr struct {
    // Used in both directions: chosen() sends the id for the category, and setModeMap() turns the
    // id back into the category's label.
    int32_t id;
    const char* category;
} anyModes[] = {{-2, "duikangzhandou"}, {-3, "baopozhandou"}};

bool isOwn(const PlayerBattleVO& member) { return member.player->account == QMGameEngine::s().chaPlayer->account; }

} // namespace

MorvaneLadderTeamRightView::MorvaneLadderTeamRightView(const Skin& skin)
    : LadderMatchPanel(skin, perWorker<LastTeam>(), {LadderEvent::MATCH_TEAM_GAME, LadderEvent::CANCEL_TEAM_GAME}) {}

void MorvaneLadderTeamRightView::built() {
    LadderMatchPanel::built();
    btnReady->setLabel(text("ready"));
    btnNoReady->setLabel(text("cancel_ready"));
    // The first state, before the role is known; initData() sets the buttons again through
    // resetMatchButton().
    btnMatch->setVisible(false);
    btnNoReady->setVisible(false);
    btnReady->clickHandler = guarded(this, [this] { send(LadderEvent::READY_CLICK); });
    btnNoReady->clickHandler = guarded(this, [this] { send(LadderEvent::CREADY_CLICK); });
}

void MorvaneLadderTeamRightView::initData(const Members& players, const Ref<RoomVO>& room) {
    players_ = players;
    room_ = room;
    // Must come before resetMatchButton(), which reads `ready_`. If the own player is not among
    // the members, `ready_` keeps its value.
    for (const Ref<PlayerBattleVO>& member : players_.getArray())
        if (isOwn(*member)) ready_ = member->status == PlayerBattleVO::PREPARED;
    resetLists();
    listenToLists();
    showMembers();
    resetMatchButton(false);
    enableLists(leads());
    applyLastChoose();
}

// Without a room, the player counts as a member who doesn't lead.
bool MorvaneLadderTeamRightView::leads() const { return room_ && room_->isHost; }

// --- The members -------------------------------------------------------------------------------------------------

void MorvaneLadderTeamRightView::showMembers() {
    // Places follow the order of the members, and a null member empties its place.
    int member = 0;
    for (const auto& place : places()) place->initData(players_.getValueAtIndex(member++), leads());
}

// Takes the first free place; if all six are taken, nothing happens.
void MorvaneLadderTeamRightView::addPlayer(const Ref<PlayerBattleVO>& player, const Ref<RoomVO>& room) {
    for (const auto& place : places())
        if (!place->player()) return place->addPlayer(player, room->isHost);
}

/// Shows the remaining members without a gap.
void MorvaneLadderTeamRightView::removePlayer() { showMembers(); }

void MorvaneLadderTeamRightView::setReady(const std::string& aid, int32_t status) {
    for (const auto& place : places())
        if (place->player() && place->player()->player->account == aid) place->setReady(status);
}

void MorvaneLadderTeamRightView::showOwnState(int32_t status, bool ready) {
    setReady(QMGameEngine::s().chaPlayer->account, status);
    // Stored before the buttons are chosen, as they depend on it.
    ready_ = ready;
    resetMatchButton(isMatching());
}

/// The leader can start and stop the search. Members can get ready, but can't take it back while the team searches.
void MorvaneLadderTeamRightView::resetMatchButton(bool isMatching) {
    // Each role sees exactly one button. A leader has `btnMatch` or, during the search, `btnStop`.
    // A member who isn't ready has `btnReady`; once ready he has `btnNoReady`, which is disabled
    // as long as the search runs.
    btnMatch->setVisible(leads() && !isMatching);
    btnStop->setVisible(leads() && isMatching);
    btnReady->setVisible(!leads() && !isMatching && !ready_);
    btnNoReady->setVisible(!leads() && (isMatching || ready_));
    btnNoReady->setDisable(isMatching);
}

void MorvaneLadderTeamRightView::showSearch(bool on) {
    // A member counts as ready once the search runs, so when it stops he sees `btnNoReady`,
    // enabled again, and need not get ready anew.
    if (on) ready_ = true;
    resetMatchButton(on);
    if (!on) enableLists(leads());
    for (const auto& place : places()) place->setInteractiveEnable(!on);
}

// --- The choice --------------------------------------------------------------------------------------------------

void MorvaneLadderTeamRightView::resetLists() {
    findAllowed();
    category_ = nullptr;
    mode_ = nullptr;
    btnMode->setDataProvider(fixSchema(RoomConfig::instance().schema.keys()));
    btnWeapon->setDataProvider(fixWeapon({}));
    chooseNoMap();
}

void MorvaneLadderTeamRightView::resetModeMap(bool val, bool changeHost) {
    // Written into the room itself, where leads() reads it, so the lines below already see the new
    // role.
    if (room_) room_->isHost = val;
    if (changeHost) resetLists();
    enableLists(leads() && !isMatching());
}

/// Until the leader also chooses a mode, the chosen category stands for any of its modes.
void MorvaneLadderTeamRightView::onCategory() {
    const std::string label = btnMode->label();
    setCategory(label);
    // Cleared because chosen() sends the id of a whole category only while no mode is set.
    mode_ = nullptr;
    setMode(label);
    btnMap->setLabel(TXT_RANDOM());
    setMaps(TXT_RANDOM());
}

void MorvaneLadderTeamRightView::chosen() {
    const auto event = make<LadderEvent>(LadderEvent::SET_MM_CLICK, true);
    event->modeId = modeId();
    event->mapId = mapId();
    // With no mode set and the label of "baopozhandou" on show, -3 replaces the id from modeId().
    // Any other label keeps that id.
    for (const auto& any : anyModes)
        if (!mode_ && btnMode->label() == lang(any.category)) event->modeId = any.id;
    dispatchEvent(event);
}

void MorvaneLadderTeamRightView::setModeMap(int32_t mapId, int32_t modeId) {
    // With -2 the label becomes that of "duikangzhandou"; with -1, which is not in the table, both
    // lists show "random". A mode that can't be found is treated in the same way.
    mode_ = modeId < 0 ? Ref<ModeConfig>() : modeById(modeId);
    chooseNoMap();
    if (!mode_) {
        std::string category = TXT_RANDOM();
        for (const auto& any : anyModes)
            if (any.id == modeId) category = lang(any.category);
        btnMode->setLabel(category);
        return btnWeapon->setLabel(TXT_RANDOM());
    }
    btnWeapon->setLabel(mode_->name);
    const auto rows = RoomConfig::instance().schema.getArray();
    // The category is the first one whose `refmapName` holds the mode's key; without a match the
    // label is left empty.
    const auto row = std::ranges::find_if(
        rows, [this](const auto& entry) { return std::ranges::count(entry->refmapName, mode_->key) > 0; });
    btnMode->setLabel(row == rows.end() ? "" : (*row)->key);
    List<std::string> maps = List<std::string>::of({TXT_RANDOM()});
    for (const Ref<MapConfig>& map : mode_->maps.getArray()) {
        // Empty entries are skipped. If no map has the id `mapId`, `map_` stays as chooseNoMap()
        // left it.
        if (!map) continue;
        maps.push(map->name);
        if (map->id == mapId) map_ = map;
    }
    btnMap->setDataProvider(maps);
    if (map_) btnMap->setLabel(map_->name);
}

/// Restores what was chosen when this panel was last open. For the leader, a mode or map that is no longer allowed
/// becomes "random".
void MorvaneLadderTeamRightView::applyLastChoose() {
    if (last_._lastMode.empty()) return;
    btnMode->setLabel(last_._lastMode);
    category_ = RoomConfig::instance().schema.getValue(last_._lastMode);
    if (!category_) return;
    // A reference: if "random" replaces a mode that is no longer allowed, the remembered choice
    // changes with it. The same goes for the map below.
    std::string& mode = last_._lastWeapon;
    if (!mode.empty()) {
        if (leads() && !isAllowed(mode)) mode = TXT_RANDOM();
        btnWeapon->setDataProvider(fixWeapon(category_));
        btnWeapon->setLabel(mode);
    }
    setMode(btnWeapon->label());
    setMaps(btnMap->label());
    std::string& map = last_._lastMap;
    if (map.empty()) return;
    // Read after setMode() and setMaps(), so the remembered map is compared with the list for the
    // restored mode. Members who don't lead keep the remembered name without this test.
    const auto& open = btnMap->userData().items().items();
    if (leads() && std::ranges::find(open, map, &Value::toText) == open.end()) map = TXT_RANDOM();
    btnMap->setLabel(map);
    setMaps(map, false);
}

} // namespace qm
