/*
 * Gives each weapon of the local player its own deviation calculator on construction. Derived
 * classes can rely on the pointer, but must initialise the calculator with a fire ability
 * themselves.
 */
#include "battle/logic/model/weapon/local/QMBattleLocalWeapon.h"

#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"
#include "battle/logic/model/animation/QMBattleAnimation.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponDeviationCalculator.h"
#include "platform/scene/Skin.h"

namespace qm {

QMBattleLocalWeapon::QMBattleLocalWeapon(const Ref<QMBattleCharacter>& holdBy)
    : QMBattleWeapon(holdBy), _deviationCalculator(make<QMBattleWeaponDeviationCalculator>()) {}
QMBattleLocalWeapon::~QMBattleLocalWeapon() = default;

} // namespace qm
