#include "config/MonsterConfig.h"

#include "mvc/vo/challenge/MonsterVO.h"
#include "mvc/vo/player/AnimVO.h"

namespace qm {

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
