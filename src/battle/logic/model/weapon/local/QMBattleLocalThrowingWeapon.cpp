/*
 * Supplies the local player's throwing weapons from a pool and ties them to the grenade slot of
 * the holder. The number shown on the HUD comes from the holder's tables, not from the weapon
 * itself.
 */
#include "battle/logic/model/weapon/local/QMBattleLocalThrowingWeapon.h"

#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"

namespace qm {

Ref<QMBattleLocalThrowingWeapon> QMBattleLocalThrowingWeapon::create(const Ref<WeaponVO>& weaponVO,
                                                                     const Ref<QMBattleCharacter>& holder) {
    const auto weapon = QMWeaponPoolUtil::instance().popFromLocalThrowingWeaponPool(weaponVO, holder);
    // The weapon leaves the pool inactive; it shows up and updates the HUD only once `active` is
    // called.
    weapon->deactive();
    return weapon;
}

QMBattleLocalThrowingWeapon::QMBattleLocalThrowingWeapon(const Ref<QMBattleCharacter>& holdBy)
    : QMBattleLocalWeapon(holdBy) {
    slot = QMBattleCharacter::PACKAGE_SLOT_GRENADE;
}

void QMBattleLocalThrowingWeapon::init(const Ref<WeaponVO>& vo) {
    QMBattleLocalWeapon::init(vo);
    takeHolderBid();
}

void QMBattleLocalThrowingWeapon::active() {
    QMBattleLocalWeapon::active();
    QMBattleCharacter& holder = *holdBy();
    // The tables are indexed first by the holder's current pack and then by slot, so the same
    // weapon can show another number after a change of pack.
    const int32_t pack = holder.curWeaponPacIndex();
    QMUIDataCollector::show<UpdateBulletsData>(holder.weaponClipNumber[pack][slot],
                                               holder.weaponClipCapacity[pack][slot]);
}

} // namespace qm
