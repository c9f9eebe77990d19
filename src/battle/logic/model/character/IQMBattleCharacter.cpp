/*
 * Turns a character's pitch and yaw into direction vectors and holds the link to its player.
 */
#include "battle/logic/model/character/IQMBattleCharacter.h"

#include "battle/logic/model/adornment/QMBattleAdornment.h"
#include "battle/logic/model/player/IQMBattlePlayer.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/util/GeometryUtil.h"
#include "platform/scene/Node3D.h"

namespace qm {

// Kept as a weak reference, so belongTo() returns null once the player is gone.
IQMBattleCharacter::IQMBattleCharacter(const Ref<IQMBattlePlayer>& belongTo) : belongTo_(belongTo) {}
IQMBattleCharacter::~IQMBattleCharacter() = default;

// The default view, pitch -90 and yaw 0, gives (0, -1, 0).
Vector3 IQMBattleCharacter::getDirection() const {
    const double pitch = GeometryUtil::toRad(rotateX), yaw = GeometryUtil::toRad(rotateZ);
    return Vector3{-std::sin(pitch) * std::sin(yaw), std::sin(pitch) * std::cos(yaw), std::cos(pitch)}.normalised();
}

// Ignores the pitch, so it stays a unit vector even when looking straight up.
Vector3 IQMBattleCharacter::getRight() const {
    const double yaw = GeometryUtil::toRad(rotateZ);
    return {-std::cos(yaw), -std::sin(yaw), 0};
}

} // namespace qm
