#pragma once
#include "platform/data/Xml.h"
#include "platform/scene/Vector3.h"

namespace qm {

class MapConfig;
class WeaponVO;

/// A robot of a challenge stage.
struct ChallengeAI {
    int32_t roleId = 0, wId = 0; // character and weapon
    Vector3 pos;
    int32_t dir = 0;
    int32_t aiLevel = 0;
};

/// The robots that join in one round.
struct ChallengeRoundAI {
    int32_t round = 0; // of friends, from 1
    std::vector<ChallengeAI> ai;
};

/// A stage of the challenge mode: one player, some friendly robots, and enemies round by round.
class ChallengeLevel : public Object {
public:
    static Ref<ChallengeLevel> valueOfXML(const Xml& element);

    int32_t id = 0;
    int32_t difficulty = 0;
    int32_t target = 0;             // kind of goal
    std::vector<std::string> times; // seconds within which it earns the best, the middle and the lowest grade
    std::vector<std::string> exp, gold;
    int32_t rd = 0; // the player's best time in seconds; 0 none

    // --- The player ----------------------------------------------------------------------------------------------
    Ref<MapConfig> map;
    Vector3 bornPos;
    int32_t bornDir = 0;
    Ref<WeaponVO> primaryWeapon, secondWeapon, grenade, knife; // copies with their own ammunition

    // --- The robots ----------------------------------------------------------------------------------------------
    std::vector<ChallengeRoundAI> teammate;
    std::vector<ChallengeRoundAI> enemy; // by round, from 0
    bool isRoundExist(int32_t round) const { return round >= 0 && static_cast<size_t>(round) < enemy.size(); }

    std::string targetStr() const;
};

} // namespace qm
