/*
 * Shows the lives of a remote infected character on its model: transformation, rebirth, death and
 * the health plate. `reborn` doesn't call the base class; it refills health and armour from
 * `maxHp` and `maxArmor`, so `initHp` and `initArmor` have to come first. `die` only marks the
 * character as dying, and the next `reborn` clears that mark. `initNameplate` attaches the plate
 * to the model, so the model must exist by then; `disposeModel` releases both.
 */
#include "battle/logic/model/character/evil/QMBattleNetEvilCharacter.h"

#include "battle/logic/model/character/evil/skill/SkillNetSpurt.h"
#include "battle/logic/model/effect/particles/BloodSplashEffect.h"
#include "battle/logic/model/effect/particles/EvilTransformEffect.h"
#include "battle/logic/model/effect/QMBattleNameplateHealth.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMCharacterSound.h"
#include "platform/scene/Node3D.h"

#include <limits>

namespace qm {

QMBattleNetEvilCharacter::QMBattleNetEvilCharacter(const Ref<IQMBattlePlayer>& belongTo)
    : QMBattleNetCharacter(belongTo) {}
QMBattleNetEvilCharacter::~QMBattleNetEvilCharacter() = default;

// --- Lives -------------------------------------------------------------------------------------------------------

void QMBattleNetEvilCharacter::born() {
    if (characterSound) characterSound->playTransform(model->position(), model);
    addEffect(make<EvilTransformEffect>(model), {});
}

/// Ignores the weapon, health and armour passed: the character has no weapons and always starts with full health.
void QMBattleNetEvilCharacter::reborn(const Vector3& pos, double rotateZ, int32_t, int32_t, int32_t) {
    model->setPosition(pos);
    this->rotateZ = rotateZ;
    hp = maxHp;
    armor = maxArmor;
    // Otherwise the last movement of the previous life would carry over into this one.
    _movedDeltaPos = {};
    setIsJumping(false);
    isDead = isDying = isFiring = isMovingSlowly = false;
    hasReborn = true;
    playUpperAnimation("", "pingshi", std::numeric_limits<double>::max());
    playLowerAnimation("zhanlidaiji", 1);
}

void QMBattleNetEvilCharacter::die(const std::string& animType) {
    playUpperAnimation("", "siwang", 1.5);
    playLowerAnimation("siwang", 1.5);
    isDying = true;
    hp = 0;
    isFiring = false;
    if (characterSound) {
        // Comes before `playDie`, as it would stop the death sound as well.
        characterSound->stopAll();
        characterSound->playDie(model->position(), model);
    }
    // Only this kind of death splashes blood, and only while the effect is switched on.
    if (animType == "baotousi" && BloodSplashEffect::isOpen()) addEffect(make<BloodSplashEffect>(), {0, 0, 150});
}

void QMBattleNetEvilCharacter::changeSide() { throw Error("Evil do not change side!"); }

// --- Body --------------------------------------------------------------------------------------------------------

void QMBattleNetEvilCharacter::initNameplate() {
    _nameplate = make<QMBattleNameplateHealth>();
    _nameplate->init();
    _nameplate->setOriginX(0);
    _nameplate->setAlign("left");
    _nameplate->setMaterial("nameplateBg");
    _nameplate->setBloodMaterial("nameplateBlood");
    _nameplate->attachObject = model;
    _nameplate->offset.z = 200;
}

void QMBattleNetEvilCharacter::disposeModel() {
    // Needs the model, so it comes before the reference is dropped.
    QMBattle::getInstance()->world->removeEvil(model);
    model = nullptr;
    // `std::exchange` empties the field before `dispose` runs, so the disposed object can't be
    // reached through it any more.
    if (const auto skill = std::exchange(_skill, nullptr)) skill->dispose();
    if (const auto skill = std::exchange(_generalSkill, nullptr)) skill->dispose();
    if (const auto plate = std::exchange(_nameplate, nullptr)) plate->dispose();
}

} // namespace qm
