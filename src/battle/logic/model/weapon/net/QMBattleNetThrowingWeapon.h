#pragma once
#include "battle/logic/model/weapon/net/QMBattleNetWeapon.h"

namespace qm {

/// A grenade, flashbang or smoke grenade in a remote player's hands. Its ability `QMBattleWeaponThrowExplosionAbility`
/// throws it.
class QMBattleNetThrowingWeapon : public QMBattleNetWeapon {
public:
    using QMBattleNetWeapon::QMBattleNetWeapon;

    void init(const Ref<WeaponVO>& vo) override;
    void active() override;
    void deactive() override;
    void attackOnce(int32_t type = 0) override;

private:
    int32_t _fireType = 0;
};

} // namespace qm
