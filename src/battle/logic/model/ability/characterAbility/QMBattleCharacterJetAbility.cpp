/*
 * Throws a jet weapon that is borrowed from a pool. init takes the weapon out, start throws it and
 * begins the cooldown, update drives it while it runs, and dispose gives it back.
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterJetAbility.h"

#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/weapon/evil/QMBattleEvilJetWeapon.h"
#include "battle/logic/sound/QMEvilCharacterSound.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "platform/scene/Node3D.h"

namespace qm {

QMBattleCharacterJetAbility::QMBattleCharacterJetAbility(const Ref<QMBattleCharacter>& character)
    : QMBattleCharacterSkillAbility(character) {}
QMBattleCharacterJetAbility::~QMBattleCharacterJetAbility() = default;

void QMBattleCharacterJetAbility::init() {
    QMBattleCharacterSkillAbility::init();
    cooldown = row<JetAbilityVO>().cooldown * 1000;
    weapon =
        QMWeaponPoolUtil::instance().popFromEvilJetWeaponPool(toText(row<JetAbilityVO>().bombID), Ref(&character()));
    showSkill(name);
}

void QMBattleCharacterJetAbility::dispose() {
    if (weapon) QMWeaponPoolUtil::instance().pushToEvilJetWeaponPool(weapon);
    // Dropping the reference keeps a second dispose from putting the same weapon into the pool
    // twice.
    weapon = nullptr;
    QMBattleCharacterSkillAbility::dispose();
}

bool QMBattleCharacterJetAbility::canStart() const {
    // isRunning is the ability's own flag here; whether the weapon itself is still running is
    // tested in start.
    return QMBattleCharacterSkillAbility::canStart() && !isRunning && weapon;
}

void QMBattleCharacterJetAbility::start() {
    QMBattleCharacterSkillAbility::start();
    // The base start has already run at this point. Without a weapon, or with one still running,
    // no cooldown, sound or animation follows.
    if (!weapon || weapon->isRunning()) return;
    weapon->startThrowing();
    beginCooldown();
    const Ref<Node3D>& model = character().model;
    character().characterSound->playThrow(model->position(), model);
    playBody(row<JetAbilityVO>().anim, 1);
}

void QMBattleCharacterJetAbility::update(double deltaTime) {
    QMBattleCharacterSkillAbility::update(deltaTime);
    if (weapon && weapon->isRunning()) weapon->update(deltaTime);
}

} // namespace qm
