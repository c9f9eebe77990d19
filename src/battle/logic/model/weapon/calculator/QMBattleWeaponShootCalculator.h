#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"

class EllipsoidCollider;
class Node3D;

namespace qm {

/// Finds everything that a shot hits, nearest first: thin walls, the first solid obstacle, and targets. Direction
/// vectors are as long as the shot's range. They are shortened to end at most 500 units behind the solid obstacle.
class QMBattleWeaponShootCalculator {
public:
    static constexpr double SIMPLE_COLLISION_THRESHOLD = 15; // pellets hit up to this distance from a target's axis

    static void fireCalculate(const Vector3& fireFrom, Vector3& direction, EllipsoidCollider& collider,
                              const Ref<Node3D>& originObject, HitRecords& hitWhat);
    /// Adds one list of hits per direction.
    static void shotgunFireCalculate(const Vector3& fireFrom, std::vector<Vector3>& directions,
                                     EllipsoidCollider& collider, const Ref<Node3D>& originObject,
                                     std::vector<HitRecords>& hitWhats);

    static bool isPenetrable(std::string_view objectName) { return objectName.starts_with("chuanqiang"); }
};

} // namespace qm
