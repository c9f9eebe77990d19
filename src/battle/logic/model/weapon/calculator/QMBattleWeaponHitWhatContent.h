#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <string>
#include <vector>

namespace qm {

/// One thing that a shot met.
struct QMBattleWeaponHitWhatContent : Object {
    static constexpr const char *GROUND = "ground", *CHARACTER = "cha", *MONSTER = "mon";
    static constexpr const char *HEAD = "tou", *UPPER_BODY = "shangbanshen", *LOWER_BODY = "xiabanshen";

    int32_t length = 0;   // from where the shot began
    std::string hitWhere; // the part of a body; of no meaning for the world, where it may be an earlier hit's
    std::string type;
    std::string name; // of the world's object, or the player's address, or the monster's id
    Vector3 hitPos;
    Vector3 hitPlane;
};
using HitRecords = std::vector<Ref<QMBattleWeaponHitWhatContent>>;

/// Once a shot has been worked out: the records go back to the pool.
void restoreHits(HitRecords& hits);

} // namespace qm
