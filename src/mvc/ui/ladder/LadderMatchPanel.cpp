/*
 * Lets the player narrow a ladder match by category, mode and map, and shows how long the search
 * takes. His points lead to a reward step, from which findAllowed collects the open modes and
 * maps, so it must run before the lists are filled or searched. The lists depend on each other: a
 * category limits the modes, a mode limits the maps, and a map chosen alone picks a mode. A null
 * mode_ or map_ means a random choice. startMatch and cancelMatch switch the search display, and
 * advance counts the seconds.
 */
#include "mvc/ui/ladder/LadderMatchPanel.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/models/room/RoomModes.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "platform/services/Random.h"
#include "uikit/component/TextButton.h"
#include "util/DateUtil.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(LadderMatchPanel)

namespace {

/// Whether `id` is among the `ids`, which the ladder's configuration holds as strings.
bool names(const std::vector<std::string>& ids, int32_t id) {
    return std::ranges::any_of(ids, [id](const std::string& entry) { return toInt32(entry) == id; });
}

} // namespace

std::string LadderMatchPanel::TXT_RANDOM() { return lang("ladder_random"); }

void LadderMatchPanel::built() {
    BaseObject::built();
    const std::pair<Ref<TextField>, const char*> captions[] = {{txtModeT, "modeT"},
                                                               {txtWeaponT, "weaponT"},
                                                               {txtMapT, "mapT"},
                                                               {txtEstimateT, "estimateTimeT"},
                                                               {txtRealT, "realTimeT"}};
    for (const auto& [field, key] : captions) field->setText(lang(key));
    btnMatch->setLabel(text("quick_match"));
    btnStop->setLabel(text("stop_match"));
    btnShowScore->setLabel(text("find_score"));
    btnWeaponUp->setLabel(text("weapon_up"));
    btnStop->setVisible(false);
    btnMatch->clickHandler = bind(this, &LadderMatchPanel::onMatch);
    btnStop->clickHandler = bind(this, &LadderMatchPanel::onStop);
    btnShowScore->clickHandler = guarded(this, [this] { send(LadderEvent::DETAIL_CLICK); });
    btnWeaponUp->clickHandler = guarded(this, [this] { send(LadderEvent::LD_WPUP_CLICK); });
    for (const auto& list : {btnMode, btnWeapon, btnMap}) {
        list->setDirect(DropListCustom::DIRECTION_UP);
        list->setLabel(TXT_RANDOM());
    }
    showTimes();
}

void LadderMatchPanel::destroy() {
    // Reads the labels first, while the lists are still intact.
    last_ = {btnMode->label(), btnWeapon->label(), btnMap->label()};
    // The lists must not call back into the panel once it is being destroyed.
    for (const auto& list : {btnMode, btnWeapon, btnMap}) list->selectedHandler = nullptr;
    setFramed(false);
    BaseObject::destroy();
}

void LadderMatchPanel::send(const char* type, bool withChoice) {
    const auto event = make<LadderEvent>(type, true);
    // Only a request for a match carries the choice; an id of -1 in it stands for random.
    if (withChoice) {
        event->modeId = modeId();
        event->mapId = mapId();
    }
    dispatchEvent(event);
}

// --- What the points allow ---------------------------------------------------------------------------------------

Ref<LadderVO> LadderMatchPanel::level() const {
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    return LadderConfig::s().levels.getValue(toText(LadderVO::getLevel(own.ladderPoint, own.ladderTop)));
}

/// The highest step that the player's points have reached. If they are below the first step of his level, the last step
/// of the previous level.
LadderRewardVO LadderMatchPanel::tier() const {
    const int32_t points = QMGameEngine::s().chaPlayer->ladderPoint;
    const LadderConfig::Statics& table = LadderConfig::s();
    // The defaults apply if the player's level is unknown or has no steps, and if there is no
    // earlier step to fall back on.
    const LadderRewardVO fresh{.modes = table.defaultModes, .maps = table.defaultMaps, .weapons = table.defaultWeapons};
    const Ref<LadderVO> own = level();
    if (!own || own->rewards.empty()) return fresh;
    // The steps must ascend by floorPoint. With steps at 100, 200 and 300, 250 points find 300 as
    // the next one, so the step at 200 applies. Exactly 200 points also reach that step, because
    // only a greater floorPoint counts as next. Beyond 300 the search ends behind the list, and
    // the last step applies.
    const auto next = std::ranges::find_if(own->rewards, [&](const auto& step) { return step.floorPoint > points; });
    if (next != own->rewards.begin()) return *std::prev(next);
    const Ref<LadderVO> before = table.levels.getValue(toText(own->id - 1));
    return before && !before->rewards.empty() ? before->rewards.back() : fresh;
}

void LadderMatchPanel::findAllowed() {
    const LadderRewardVO open = tier();
    modes_.clear();
    allMaps_ = List<std::string>::of({TXT_RANDOM()});
    for (const std::string& id : open.modes) {
        const Ref<ModeConfig> mode = modeById(toInt32(id));
        if (!mode) continue;
        modes_.push_back(mode);
        // Several modes can share a map, so a name that is already listed isn't added again.
        for (const Ref<MapConfig>& map : mode->maps.getArray())
            if (map && names(open.maps, map->id) && allMaps_.indexOf(map->name) < 0) allMaps_.push(map->name);
    }
}

bool LadderMatchPanel::isAllowed(const std::string& name) const {
    return name == TXT_RANDOM() || std::ranges::any_of(modes_, [&](const auto& mode) { return mode->name == name; });
}

List<std::string> LadderMatchPanel::fixSchema(const KeyOrder& categories) const {
    List<std::string> open = List<std::string>::of({TXT_RANDOM()});
    const LadderRewardVO step = tier();
    // The outer loop keeps the order of the categories. The step holds language keys while the
    // categories are shown names, so each key is translated before the comparison.
    for (const std::string& category : categories)
        for (const std::string& key : step.weapons)
            if (lang(key) == category) open.push(category);
    return open;
}

List<std::string> LadderMatchPanel::fixWeapon(const Ref<SchemamapConfig>& category) const {
    List<std::string> open = List<std::string>::of({TXT_RANDOM()});
    // Without a category, random is the only mode on offer.
    if (!category) return open;
    // The two lists belong together by index: refmap holds the shown name and refmapName the key
    // of the same mode. The shorter length is the limit, so neither is read past its end. Random
    // is left out here because it is already the first entry.
    for (size_t i = 0; i < std::min(category->refmap.size(), category->refmapName.size()); ++i)
        for (const Ref<ModeConfig>& mode : modes_)
            if (mode->key == category->refmapName[i] && category->refmap[i] != TXT_RANDOM())
                open.push(category->refmap[i]);
    return open;
}

void LadderMatchPanel::listenToLists() {
    const auto listen = [this](const Ref<DropList2>& list, void (LadderMatchPanel::*handler)()) {
        // chosen runs after the handler, when category, mode and map have been brought up to date.
        list->selectedHandler = guarded(this, [this, handler](int) {
            (this->*handler)();
            chosen();
        });
    };
    // The buttons' names differ from their contents: btnMode offers the categories and btnWeapon
    // the modes.
    listen(btnMode, &LadderMatchPanel::onCategory);
    listen(btnWeapon, &LadderMatchPanel::onMode);
    listen(btnMap, &LadderMatchPanel::onMap);
}

void LadderMatchPanel::enableLists(bool on) {
    for (const auto& list : {btnMode, btnWeapon, btnMap}) list->setDisable(!on);
}

// --- The choice --------------------------------------------------------------------------------------------------

int32_t LadderMatchPanel::modeId() const { return mode_ ? mode_->id : -1; }
int32_t LadderMatchPanel::mapId() const { return map_ ? map_->id : -1; }

/// Chooses the category with this name, and offers its modes instead of the former ones.
void LadderMatchPanel::setCategory(const std::string& label) {
    category_ = RoomConfig::instance().schema.getValue(label);
    // If the name is not in the schema, as with random, category_ is null and the list shrinks to
    // random.
    btnWeapon->setDataProvider(fixWeapon(category_));
}

void LadderMatchPanel::setMode(const std::string& name) {
    if (name == TXT_RANDOM()) {
        mode_ = nullptr;
        return;
    }
    for (const Ref<ModeConfig>& mode : modes_) {
        // The name alone isn't enough: the mode's key must also belong to the chosen category.
        if (mode->name != name || !category_ || std::ranges::count(category_->refmapName, mode->key) == 0) continue;
        mode_ = mode;
        return;
    }
}

void LadderMatchPanel::chooseNoMap() {
    btnMap->setDataProvider(List<std::string>::of({TXT_RANDOM()}));
    map_ = nullptr;
}

void LadderMatchPanel::setMaps(const std::string& mapText, bool resetMapArr) {
    if (btnWeapon->label() == TXT_RANDOM()) return chooseNoMap();
    if (!mode_ || mapText == TXT_RANDOM()) map_ = nullptr;
    // Without a mode, the maps of all open modes are offered. With one, only its own maps remain,
    // and of these only the ones that the step opens.
    List<std::string> maps = allMaps_;
    if (mode_) {
        const LadderRewardVO open = tier();
        maps = List<std::string>::of({TXT_RANDOM()});
        for (const Ref<MapConfig>& map : mode_->maps.getArray()) {
            if (!map || !names(open.maps, map->id)) continue;
            maps.push(map->name);
            // The label on the button decides the map, so it must be set before this method is
            // called.
            if (map->name == btnMap->label()) map_ = map;
        }
    }
    // Skipped when the player has just picked from this very list, whose entries then still fit.
    if (resetMapArr) btnMap->setDataProvider(maps);
}

void LadderMatchPanel::onMode() {
    setMode(btnWeapon->label());
    // A map of the former mode may not exist in the new one. The label is reset first, because
    // setMaps compares the maps with it.
    btnMap->setLabel(TXT_RANDOM());
    setMaps(TXT_RANDOM());
}

void LadderMatchPanel::onMap() {
    const std::string name = btnMap->label();
    // With a mode chosen, only map_ has to follow, and the list stays as it is.
    if (btnWeapon->label() != TXT_RANDOM()) return setMaps(name, false);
    const auto has = [&](const Ref<ModeConfig>& mode) {
        const auto& maps = mode->maps.getArray();
        return std::ranges::any_of(maps, [&](const Ref<MapConfig>& map) { return map && map->name == name; });
    };
    // The map was chosen first, so the first open mode that contains it is taken. Random is no
    // map's name here, so it normally leads to no mode.
    const auto found = std::ranges::find_if(modes_, has);
    mode_ = found == modes_.end() ? nullptr : *found;
    btnWeapon->setLabel(mode_ ? mode_->name : TXT_RANDOM());
    setMaps(name);
    // setMaps has given the list new entries, so the picked name is put back on the button.
    btnMap->setLabel(name);
}

/// If only a category is chosen, picks one of its open modes at random.
void LadderMatchPanel::drawMode() {
    const std::string category = btnMode->label();
    // Nothing is drawn if the category is random too, or if a mode is already chosen.
    if (!RoomConfig::instance().schema.getValue(category) || btnWeapon->label() != TXT_RANDOM()) return;
    std::vector<int32_t> open;
    for (const std::string& id : tier().modes)
        if (const int32_t mode = toInt32(id); RoomSetVO::weaponByModeId(mode) == category) open.push_back(mode);
    // With three open modes, a random number of 0.7 gives 2.1 and so the index 2. The label on
    // btnWeapon isn't changed, so the next click on the match button draws again.
    mode_ = modeById(open.empty() ? 0 : open[static_cast<size_t>(Random::random() * double(open.size()))]);
}

// --- The search --------------------------------------------------------------------------------------------------

/// Whether this click follows the last one so soon that it must be ignored.
bool LadderMatchPanel::isTooSoon() {
    constexpr int64_t pause = 500; // ms
    const int64_t now = Clock::runtimeMs();
    // A negative clicked_ means that there was no click yet. An ignored click doesn't restart the
    // pause: of clicks at 0, 300 and 600 ms, the first and the third count. The match and stop
    // buttons share this pause.
    if (clicked_ >= 0 && now - clicked_ < pause) return true;
    clicked_ = now;
    return false;
}

void LadderMatchPanel::onMatch() {
    if (isTooSoon()) return;
    // Must come before sending, which reads the id from mode_.
    drawMode();
    send(events_.match, true);
}
void LadderMatchPanel::onStop() {
    if (!isTooSoon()) send(events_.stop);
}

void LadderMatchPanel::startMatch(int32_t predictTime) {
    matching_ = true;
    predicted_ = predictTime;
    // The choice has been sent with the request, so it can't be changed during the search.
    enableLists(false);
    btnWeaponUp->setDisable(true);
    btnShowScore->setDisable(true);
    showSearch(true);
    showTimes();
    setFramed(true);
}

void LadderMatchPanel::cancelMatch() {
    matching_ = false;
    predicted_ = elapsed_ = 0;
    // Zero marks that counting hasn't begun, so the next search doesn't measure from the last one.
    counted_ = 0;
    btnWeaponUp->setDisable(false);
    btnShowScore->setDisable(false);
    showSearch(false);
    showTimes();
    setFramed(false);
}

void LadderMatchPanel::advance() {
    constexpr int64_t second = 1000; // ms
    // Stands before the early return, so it runs on each call and not just once a second.
    server_.look();
    const int64_t now = Clock::runtimeMs();
    // The first call only notes the time. If that was 5000, a call at 5400 returns here, and one
    // at 6016 adds a second and counts on from 6016.
    if (counted_ != 0 && now - counted_ < second) return;
    if (counted_ != 0) ++elapsed_;
    counted_ = now;
    showTimes();
}

/// Shows the expected and the elapsed time as minutes and seconds, without hours; dim while no search runs.
void LadderMatchPanel::showTimes() {
    constexpr double dim = 0.35, second = 1000;
    constexpr int32_t minutesAndSeconds = 5, hour = 3600;
    const auto written = [](int32_t seconds) {
        // The remainder removes full hours: 3725 seconds become 125, shown as two minutes and five
        // seconds. The factor turns seconds into milliseconds for formatTime.
        return DateUtil::formatTime(seconds % hour * second, minutesAndSeconds);
    };
    txtEstimate->setText(written(predicted_));
    txtReal->setText(written(elapsed_));
    for (const auto& field : {txtEstimateT, txtEstimate, txtRealT, txtReal}) field->setAlpha(matching_ ? 1 : dim);
}

} // namespace qm
