#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <string>
#include <vector>

namespace qm {

/// One object that a shot has hit.
struct QMBattleWeaponHitWhatContent : Object {
    static constexpr const char *GROUND = "ground", *CHARACTER = "cha", *MONSTER = "mon";
    static constexpr const char *HEAD = "tou", *UPPER_BODY = "shangbanshen", *LOWER_BODY = "xiabanshen";

    int32_t length = 0;   // distance from the shot's origin
    std::string hitWhere; // the part of the body; for hits on the map, it may hold an old value without meaning
    std::string type;
    std::string name; // the map object's name, the player's relay address, or the monster's id
    Vector3 hitPos;
    Vector3 hitPlane;
};
using HitRecords = std::vector<Ref<QMBattleWeaponHitWhatContent>>;

/// Returns the records to the pool after a shot was handled.
void restoreHits(HitRecords& hits);

} // namespace qm
