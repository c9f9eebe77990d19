#pragma once
#include "platform/data/Xml.h"

namespace qm {

/// A kind of monster.
class MonsterVO : public Object {
public:
    void init(const Xml& element);

    int32_t type = 0;
    int32_t map = 0; // the only one on which it appears; 0: all that have no monsters of their own
    std::string name;
    double radius = 0, height = 0;
    std::string modelName; // also picks its battle character
    std::string soundType;
    int32_t hp = 0;
    std::vector<std::string> skills; // ids
    double additionalDamage = 0;
    // Gold.
    double damageReward = 0, normalKillBonusReward = 0, headshotReward = 0;
};

class MonsterSkillVO : public Object {
public:
    void init(const Xml& element);

    int32_t id = 0;
    std::string name, alias;
    int32_t type = 0;
    double prepareTime = 0, prepareDistance = 0;
    double hitDistance = 0, damage = 0;
    double coolDownTime = 0;
    double sprintSpeed = 0;
};

} // namespace qm
