#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"

class EllipsoidCollider;
class Node3D;

namespace qm {

/// What a shot meets, nearest first: thin walls, the first solid thing, and the targets that this battle has. The length
/// of a direction is its range; it is shortened behind the first solid thing.
class QMBattleWeaponShootCalculator {
public:
    static constexpr double SIMPLE_COLLISION_THRESHOLD = 15; // how near a pellet has to pass

    static void fireCalculate(const Vector3& fireFrom, Vector3& direction, EllipsoidCollider& collider,
                              const Ref<Node3D>& originObject, HitRecords& hitWhat);
    /// One list for each direction.
    static void shotgunFireCalculate(const Vector3& fireFrom, std::vector<Vector3>& directions,
                                     EllipsoidCollider& collider, const Ref<Node3D>& originObject,
                                     std::vector<HitRecords>& hitWhats);

    static bool isPenetrable(std::string_view objectName) { return objectName.starts_with("chuanqiang"); }
};

} // namespace qm
