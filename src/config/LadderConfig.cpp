/*
 * Loads the ranked ladder into per-worker statics and turns a score into a count of steps. `fill`
 * replaces the defaults and levels, `fillRules` the rules, independently of each other.
 * `getLevelLockByScore` works on a copy of the levels sorted by id, so it needs `fill` first;
 * without levels it gives 0.
 */
#include "config/LadderConfig.h"

#include "config/EditionEntries.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/RulePageVO.h"

namespace qm {

void LadderConfig::fill(const Xml& file) {
    s().defaultMaps = split(file.attr("maps"), " ");
    s().defaultModes = split(file.attr("modes"), " ");
    s().defaultWeapons = split(file.attr("weapons"), " ");
    s().levels = {};
    for (const Xml& entry : file.children()) {
        Ref<LadderVO> level = LadderVO::valueOfXML(entry);
        s().levels.push(toText(level->id), level);
    }
}

void LadderConfig::fillRules(const Xml& file) {
    s().rules.clear();
    for (const Xml& entry : editionEntries(file)) {
        auto rule = make<LadderRuleVO>();
        rule->platform = toInt32(entry.attr("p"));
        rule->name = entry.attr("name");
        rule->url = entry.attr("url");
        s().rules.push_back(rule);
    }
}

namespace {

constexpr int32_t stepsOfLevel = 4;

std::vector<Ref<LadderVO>> sortedLevels() {
    auto levels = LadderConfig::s().levels.getArray();
    std::stable_sort(levels.begin(), levels.end(), [](const auto& a, const auto& b) { return a->id < b->id; });
    return levels;
}

// The step number of the highest floor; on equal floors the first wins, and floors of 0 or less do
// not count.
int32_t topStep(const std::vector<Ref<LadderVO>>& levels) {
    int32_t highest = 0, number = 0, before = 0;
    for (const auto& level : levels) {
        int32_t step = before;
        for (const auto& reward : level->rewards) {
            ++step;
            if (reward.floorPoint <= highest) continue;
            highest = reward.floorPoint;
            number = step;
        }
        before += stepsOfLevel;
    }
    return number;
}

} // namespace

int32_t LadderConfig::getLevelLockByScore(int32_t score) {
    auto levels = sortedLevels();
    if (!levels.empty() && score < levels.front()->floatPoint) return 0;
    int32_t before = 0;
    for (const auto& level : levels) {
        int32_t step = before;
        if (level->floatPoint <= score && score < level->upPoint)
            for (const auto& reward : level->rewards) {
                // The first floor above the score ends the count: in the second level, floors 100,
                // 200, 300 and a score of 250 give 4 + 2 = 6.
                if (reward.floorPoint > score) return step;
                ++step;
            }
        // Advances by four, whatever number of rewards the level lists.
        before += stepsOfLevel;
    }
    return topStep(levels);
}

} // namespace qm
