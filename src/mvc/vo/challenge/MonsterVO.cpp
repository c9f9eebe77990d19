/*
 * Fills a monster and a monster's skill from the attributes of one XML element each. The arguments
 * after the element go in pairs, attribute name and then field, so a new value needs both
 * together.
 */
#include "mvc/vo/challenge/MonsterVO.h"

#include "mvc/vo/Attributes.h"

namespace qm {

void MonsterVO::init(const Xml& element) {
    read(element, "id", type, "map", map, "name", name, "chang", radius, "gao", height, "model", modelName, "sound",
         soundType, "hp", hp, "skill", skills, "damageAcc", additionalDamage, "golddamage", damageReward, "kill",
         normalKillBonusReward, "headshot", headshotReward);
}

void MonsterSkillVO::init(const Xml& element) {
    read(element, "id", id, "name", name, "type", type, "time", prepareTime, "distance", prepareDistance, "pddistance",
         hitDistance, "damage", damage, "coolingtime", coolDownTime, "sspeed", sprintSpeed, "alias", alias);
}

} // namespace qm
