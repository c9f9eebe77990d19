/*
 * Fills the survival tables of the running worker from XML, and tells which monsters a map gets
 * and which kind a model belongs to. `fill` and `fillAnimations` replace separate tables, so
 * either can run without the other, while `monstersOn` has nothing to choose from until `fill` has
 * run.
 */
#include "config/MonsterConfig.h"

#include "mvc/vo/challenge/MonsterVO.h"
#include "mvc/vo/player/AnimVO.h"

#include <algorithm>

namespace qm {

const MonsterConfig::Kind* MonsterConfig::kindOf(std::string_view model) {
    static constexpr Kind kinds[] = {
        {MODEL_BEETLE, ANIMATION_BEETLE}, {MODEL_MUMMY, ANIMATION_MUMMY}, {MODEL_SKELETON, ANIMATION_SKELETON}};
    constexpr std::string_view end = "_tp";
    const auto found = std::ranges::find_if(kinds, [&](const Kind& kind) {
        // For "mummy_tp" the prefix has 8 + 1 - 3 = 6 characters, "mummy_". Keeping the underscore
        // lets "mummy_tp" and "mummy_hazmat_tp" match, but not "mummyx_tp".
        return model.ends_with(end) && model.starts_with(kind.model.substr(0, kind.model.size() + 1 - end.size()));
    });
    return found == std::end(kinds) ? nullptr : found;
}

std::vector<Ref<MonsterVO>> MonsterConfig::monstersOn(int32_t map) {
    std::vector<Ref<MonsterVO>> all = s().monsters.getArray();
    const bool hasOwn = std::ranges::find(all, map, &MonsterVO::map) != all.end();
    // With monsters on maps 0, 0 and 5, map 5 gets one and map 7 gets the two of map 0.
    std::erase_if(all, [&](const Ref<MonsterVO>& monster) { return monster->map != (hasOwn ? map : 0); });
    return all;
}

void MonsterConfig::fill(const Xml& file) {
    s().skills = {};
    for (const Xml& element : file.child("skills").children("skill")) {
        auto skill = make<MonsterSkillVO>();
        skill->init(element);
        s().skills.push(toText(skill->id), skill);
    }
    s().monsters = {};
    for (const Xml& element : file.child("monsters").children("monster")) {
        auto monster = make<MonsterVO>();
        monster->init(element);
        s().monsters.push(toText(monster->type), monster);
    }
}

void MonsterConfig::fillAnimations(const Xml& file) {
    s().animations = {};
    for (const Xml& element : file.children("anim")) {
        auto animation = make<AnimVO>(element);
        s().animations.push(animation->name, animation);
    }
}

} // namespace qm
