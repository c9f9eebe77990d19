#pragma once
#include "battle/logic/model/weapon/local/QMBattleLocalWeapon.h"

namespace qm {

/// A grenade, flashbang or smoke grenade among the local player's weapons. The throw itself is one of its abilities,
/// `QMBattleWeaponThrowExplosionAbility`.
class QMBattleLocalThrowingWeapon : public QMBattleLocalWeapon {
public:
    /// Creates the weapon without putting it into the holder's hand.
    static Ref<QMBattleLocalThrowingWeapon> create(const Ref<WeaponVO>& weaponVO, const Ref<QMBattleCharacter>& holder);

    explicit QMBattleLocalThrowingWeapon(const Ref<QMBattleCharacter>& holdBy);
    void init(const Ref<WeaponVO>& vo) override;
    void active() override; // also shows the number of grenades on the HUD
};

} // namespace qm
