#pragma once
#include "battle/logic/model/weapon/net/QMBattleNetWeapon.h"

namespace qm {

/// A grenade, flashbang or smoke grenade in a remote player's hands.
class QMBattleNetThrowingWeapon : public QMBattleNetWeapon {
public:
    using QMBattleNetWeapon::QMBattleNetWeapon;

    void init(const Ref<WeaponVO>& vo) override;
    void active() override;
    void deactive() override;
    void attackOnce(int32_t type = 0) override;

private:
    void resetThrow();

    double _throwTime = 0;
    int32_t _fireType = 0;
    double _explosionTimer = 0, _fallTimer = 0;
};

} // namespace qm
