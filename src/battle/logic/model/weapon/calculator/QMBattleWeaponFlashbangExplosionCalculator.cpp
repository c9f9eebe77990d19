/*
 * Blinds the character whose view the camera shows and plays the bang where the flashbang goes
 * off. The flash is worked out from the camera's position: isHidden first rules out explosions
 * behind the map, then angle and distance weaken what is left. The result goes to the user
 * interface as a record.
 */
#include "battle/logic/model/weapon/calculator/QMBattleWeaponFlashbangExplosionCalculator.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMRegularGrenadeSound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "platform/scene/Camera.h"

namespace qm {

void QMBattleWeaponFlashbangExplosionCalculator::explosionEffect(const Ability& ability, const Vector3& point) {
    const QMBattleCameraController& cameras = *QMBattle::getInstance()->cameraController;
    const Ref<QMBattleCharacter> target = cameras.fpTarget();
    // Without a living target there is nobody to blind.
    if (!target || target->hp <= 0) return;
    const Vector3 eye = cameras.currentCamera->camera()->position(), offset = point - eye;
    if (isHidden(eye, offset)) return;

    const auto& flash = static_cast<const ThrowAbilityVO&>(*ability->vo);
    const double angle = GeometryUtil::angleBetween(target->direction, offset);
    // Looking away weakens the flash: an angle of 2 gives 1.44, which divides the intensity once
    // and the times twice, by about 2.07.
    const double aside = angle >= 0.8 ? std::pow(1.2, angle) : 1;
    // Grows with distance: a length times attenuation of 10 gives the root of 1.1 to the 10th,
    // about 1.61.
    const double far = std::sqrt(std::pow(1.1, offset.length() * flash.distanceAttenuation));
    double intensity = flash.flashIntensity / aside / far;
    // Caps the intensity at 1 and rounds nearly full flashes up to it.
    if (intensity >= 0.99) intensity = 1;
    const double time = flash.flashTime / (aside * aside) / far;
    const double fading = flash.flashTimePlus / (aside * aside) / far;
    // The third value is the end of the fading, counted from the start of the flash, not its
    // length.
    QMUIDataCollector::show<ShowFlashData>(intensity, time, time + fading, flash.color, flash.imageType);
}

bool QMBattleWeaponFlashbangExplosionCalculator::isHidden(const Vector3& eye, const Vector3& offset) {
    QMWorld& world = *QMBattle::getInstance()->world;
    const auto& between = world.getCollision(eye, offset, 1, 1, 1);
    const Ref<EllipsoidCollider>& collider = world.getCollider(1, 1, 1);
    Vector3 point, plane;
    return std::ranges::any_of(between, [&](const Ref<Node3D>& object) {
        // Only a contact nearer to the eye than the explosion hides it; one at the same distance
        // or beyond doesn't.
        return collider->getCollision(eye, offset, point, plane, object) &&
               GeometryUtil::distance2(eye, point) < offset.dot(offset);
    });
}

void QMBattleWeaponFlashbangExplosionCalculator::explosionSound(const Ability& ability, const Vector3& point) {
    // A weapon with another kind of sound stays silent here.
    if (const auto sound = ability->weapon()->soundAs<QMRegularGrenadeSound>()) sound->playBang(point);
}

} // namespace qm
