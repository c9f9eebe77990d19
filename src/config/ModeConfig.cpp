/*
 * Reads game modes, their rules and map schemes from XML. `ModeConfig::valueOfXML` resolves its
 * maps through `RoomConfig` and passes each rule element to `RuleConfig::valueOfXML`, which finds
 * by key in the RULES table what to read. Names come from `LanManager` at that moment, so texts
 * and maps must be loaded before.
 */
#include "config/ModeConfig.h"

#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "platform/data/Xml.h"

namespace qm {

namespace {

struct RuleKind {
    std::string_view key, pattern;
    bool kills, times, rounds; // the choices that it has
    // The list that `winTarget` is taken from; its flag must be set too, or nothing has been read
    // into it.
    List<std::string> RuleConfig::* target;
};
constexpr RuleKind RULES[] = {
    {"kill", "kill_pattern", true, true, false, &RuleConfig::kills},
    {"time", "time_pattern", false, true, false, &RuleConfig::times},
    {"round", "round_pattern", false, true, true, &RuleConfig::round},
    {"PSEasy", "round_pattern", false, false, true, &RuleConfig::round},
    {"PSNormal", "round_pattern", false, false, true, &RuleConfig::round},
    {"PSHard", "round_pattern", false, false, true, &RuleConfig::round},
};

} // namespace

Ref<RuleConfig> RuleConfig::valueOfXML(const Xml& element) {
    auto list = [&element](std::string_view name) { return List<std::string>::of(split(element.attr(name), " ")); };
    auto rule = make<RuleConfig>();
    rule->key = element.attr("key");
    for (const RuleKind& kind : RULES) {
        // A key that is not in RULES leaves a rule with its key alone filled in.
        if (kind.key != rule->key) continue;
        rule->patternStr = text(kind.pattern, "null"); // its "#" stays
        rule->ruleName = text("rule_" + rule->key);
        if (kind.kills) rule->kills = list("kills");
        if (kind.times) rule->times = list("times");
        if (kind.rounds) rule->round = list("rounds");
        // Comes after the lists are read, since it takes one of them: "kill" with kills "50 100"
        // has these as its target, although it reads times too.
        rule->winTarget = (*rule).*kind.target;
    }
    return rule;
}

Ref<ModeConfig> ModeConfig::valueOfXML(const Xml& element) {
    auto mode = make<ModeConfig>();
    mode->key = element.attr("key");
    mode->id = toInt32(element.attr("id"));
    mode->name = text(mode->key);
    mode->playerNums = split(element.attr("playerNums"), " ");
    for (const std::string& map : split(element.attr("maps"), " "))
        mode->maps.push(map, RoomConfig::instance().maps.getValue(map));
    for (const Xml& child : element.children("rule")) {
        Ref<RuleConfig> rule = RuleConfig::valueOfXML(child);
        mode->rules.push(rule->key, rule);
    }
    return mode;
}

bool ModeConfig::inEvilChannel() const { return id == ID_SHENGCUN || id == ID_EVIL || id == ID_EVIL_2; }

Ref<SchemamapConfig> SchemamapConfig::valueOfXML(const Xml& element) {
    auto scheme = make<SchemamapConfig>();
    scheme->id = toInt32(element.attr("id"));
    scheme->keyName = element.attr("key");
    // `key` holds the text to show, `keyName` the key from the file.
    scheme->key = text(scheme->keyName);
    scheme->refmapName = split(element.attr("ref"), " ");
    // Runs parallel to `refmapName`: each entry is the text for the mode key at the same index, or
    // that key itself if it has no text.
    for (const std::string& mode : scheme->refmapName) scheme->refmap.push_back(text(mode));
    return scheme;
}

bool SchemamapConfig::inEvilChannel() const { return id == ID_SCH_PE || id == ID_SCH_SC || id == ID_SCH_BY; }

} // namespace qm
