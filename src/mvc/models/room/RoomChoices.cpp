/*
 * Works out from the tables in `RoomConfig` what a room can be set to, and keeps a selection that
 * fits together. `first` and `of` build a selection, and the take methods change it by the texts
 * that players see. A new mode goes through `setMode`, which also replaces rule and map, so the
 * mode has to be chosen before those two. The lists are computed from the current selection on
 * each call and must be fetched again after a change.
 */
#include "mvc/models/room/RoomChoices.h"

#include "config/LanManager.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/room/RoomSetVO.h"

#include <algorithm>

namespace qm {

using Texts = RoomChoices::Texts;

namespace {

constexpr int32_t NO_SIDES[] = {
    RoomMode::PERSONAL,        RoomMode::SURVIVAL,         RoomMode::INFECTION, RoomMode::PERSONAL_SNIPER,
    RoomMode::PERSONAL_PISTOL, RoomMode::INFECTION_VARIANT}; // modes that aren't meant for two equal teams

/// The entries of a table, without null ones.
template <class T>
std::vector<Ref<T>> entries(const HashMap<Ref<T>>& table) {
    std::vector<Ref<T>> all = table.getArray();
    // Only this copy loses its null entries; the table keeps them.
    std::erase(all, nullptr);
    return all;
}
template <class T>
Texts textsOf(const HashMap<Ref<T>>& table, std::string T::* text) {
    auto texts = Texts::of();
    for (const Ref<T>& entry : entries(table)) texts.push((*entry).*text);
    return texts;
}
template <class T>
Ref<T> find(const HashMap<Ref<T>>& table, std::string T::* text, std::string_view wanted) {
    for (const Ref<T>& entry : entries(table))
        if ((*entry).*text == wanted) return entry;
    return {};
}
template <class T>
Ref<T> firstOf(const HashMap<Ref<T>>& table) {
    const auto all = entries(table);
    return all.empty() ? Ref<T>() : all.front();
}

} // namespace

RoomChoices RoomChoices::first(bool inEvilChannel) {
    RoomChoices choices;
    choices.isEvil_ = inEvilChannel;
    for (const Ref<SchemamapConfig>& scheme : entries(RoomConfig::instance().schema)) {
        if (scheme->inEvilChannel() != inEvilChannel) continue;
        // The channel's first scheme serves as a fallback until the one with `ID_SCH_BY` turns up.
        // Later schemes can't replace that one, since `scheme` is no longer null.
        if (!choices.scheme || scheme->id == SchemamapConfig::ID_SCH_BY) choices.scheme = scheme;
    }
    choices.setMode(modeOf(choices.scheme, 0));
    return choices;
}

// Rebuilds the selection from the mode upwards and downwards: the settings name a mode, a rule and
// a map but no scheme, so the scheme is searched for last.
RoomChoices RoomChoices::of(const RoomSetVO& settings) {
    const RoomConfig& config = RoomConfig::instance();
    RoomChoices choices;
    choices.isEvil_ = settings.inEvilChannel();
    for (const Ref<ModeConfig>& mode : entries(config.modes)) {
        if (mode->inEvilChannel() != choices.isEvil_ || mode->id != settings.modeId) continue;
        choices.setMode(mode);
        break;
    }
    // Rule, map and scheme are all looked up through the mode, so without one they stay null.
    if (!choices.mode) return choices;
    // `setMode` has already put in the first rule and map. They remain if the settings name one
    // that the mode doesn't have.
    choices.takeRule(settings.winRule);
    if (settings.map) choices.takeMap(settings.map->name);
    for (const Ref<SchemamapConfig>& scheme : entries(config.schema)) {
        if (scheme->inEvilChannel() != choices.isEvil_) continue;
        // `refmapName` holds the keys of a scheme's modes. If several schemes of the channel
        // contain the mode, the first in the table is taken.
        if (std::ranges::count(scheme->refmapName, choices.mode->key) == 0) continue;
        choices.scheme = scheme;
        break;
    }
    return choices;
}

// --- What there is to choose -------------------------------------------------------------------------------------

Texts RoomChoices::schemes() const {
    std::vector<std::string> labels;
    for (const Ref<SchemamapConfig>& scheme : entries(RoomConfig::instance().schema))
        if (scheme->inEvilChannel() == isEvil_) labels.push_back(scheme->key);
    if (isEvil_) {
        const std::string first = text("pvebianyi"), second = text("pveshenghua");
        // These two labels go to the front and the others keep their table order, because the sort
        // is stable: A, second, B, first becomes first, second, A, B.
        std::ranges::stable_sort(labels, {}, [&](const std::string& label) {
            return label == first ? 0 : label == second ? 1 : 2;
        });
    }
    return Texts::of(labels);
}

Texts RoomChoices::modes() const { return Texts::of(scheme ? scheme->refmap : std::vector<std::string>()); }
Texts RoomChoices::maps() const { return mode ? textsOf(mode->maps, &MapConfig::name) : Texts::of(); }
Texts RoomChoices::rules() const { return mode ? textsOf(mode->rules, &RuleConfig::ruleName) : Texts::of(); }
Texts RoomChoices::playerNums() const { return Texts::of(mode ? mode->playerNums : std::vector<std::string>()); }
Texts RoomChoices::targets() const { return Texts::of(rule ? rule->winTarget.items() : std::vector<std::string>()); }
std::string RoomChoices::pattern() const { return rule ? rule->patternStr : ""; }

Texts RoomChoices::balances() const {
    auto texts = Texts::of({text("isbalance")});
    // Without a mode both texts are offered.
    if (!mode || std::ranges::find(NO_SIDES, mode->id) == std::end(NO_SIDES)) texts.push(text("notbalance"));
    return texts;
}

// --- Choices -----------------------------------------------------------------------------------------------------

Ref<SchemamapConfig> RoomChoices::schemeOf(std::string_view text) const {
    for (const Ref<SchemamapConfig>& scheme : entries(RoomConfig::instance().schema))
        if (scheme->inEvilChannel() == isEvil_ && scheme->key == text) return scheme;
    return {};
}

// The bounds check lets callers pass any place, even one past the end. The result is also null if
// the mode table has no entry for the key.
Ref<ModeConfig> RoomChoices::modeOf(const Ref<SchemamapConfig>& scheme, int place) {
    if (!scheme || place < 0 || static_cast<size_t>(place) >= scheme->refmapName.size()) return {};
    return RoomConfig::instance().modes.getValue(scheme->refmapName[static_cast<size_t>(place)]);
}
Ref<ModeConfig> RoomChoices::modeOf(const Ref<SchemamapConfig>& scheme, std::string_view text) {
    if (!scheme) return {};
    // `refmap` and `refmapName` run in parallel: the place of a text in one is the place of its
    // key in the other. An unknown text yields the size of `refmap`, which the other overload
    // refuses as long as `refmapName` isn't longer.
    return modeOf(scheme, static_cast<int>(std::ranges::find(scheme->refmap, text) - scheme->refmap.begin()));
}

// The one place that assigns `mode`, so that rule and map can't be left over from another mode. A
// null choice keeps all three; a mode with an empty table gets a null rule or map.
void RoomChoices::setMode(const Ref<ModeConfig>& chosen) {
    if (!chosen) return;
    mode = chosen;
    rule = firstOf(mode->rules);
    map = firstOf(mode->maps);
}

void RoomChoices::takeScheme(std::string_view text) {
    if (const Ref<SchemamapConfig> chosen = schemeOf(text)) {
        scheme = chosen;
        setMode(modeOf(scheme, 0));
    }
}
void RoomChoices::takeMode(std::string_view text) { setMode(modeOf(scheme, text)); }
void RoomChoices::takeRule(std::string_view text) {
    if (!mode) return;
    if (const Ref<RuleConfig> chosen = find(mode->rules, &RuleConfig::ruleName, text)) rule = chosen;
}
void RoomChoices::takeMap(std::string_view text) {
    if (!mode) return;
    if (const Ref<MapConfig> chosen = find(mode->maps, &MapConfig::name, text)) map = chosen;
}

// For a rule with the key "time", `target` is a place in the list of times, which are in minutes;
// other rules use the first time. With times 5, 10 and 15, target 1 gives 10 * 60 = 600 for a
// "time" rule and 5 * 60 = 300 for another.
uint32_t RoomChoices::totalTime(int target) const {
    constexpr uint32_t minute = 60;
    if (!rule || rule->times.size() == 0) return 0;
    return toUint32(rule->times.get(rule->key == "time" ? target : 0)) * minute;
}

} // namespace qm
