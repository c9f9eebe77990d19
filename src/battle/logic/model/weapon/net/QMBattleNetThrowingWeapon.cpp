/*
 * Extends the remote weapon's steps, running the base version first each time. The type of the
 * last attack is kept until the weapon is taken up or put away.
 */
#include "battle/logic/model/weapon/net/QMBattleNetThrowingWeapon.h"

namespace qm {

void QMBattleNetThrowingWeapon::init(const Ref<WeaponVO>& vo) {
    QMBattleNetWeapon::init(vo);
    takeHolderBid();
}

void QMBattleNetThrowingWeapon::attackOnce(int32_t type) {
    QMBattleNetWeapon::attackOnce(type);
    _fireType = type;
}

void QMBattleNetThrowingWeapon::active() {
    QMBattleNetWeapon::active();
    _fireType = 0;
}

void QMBattleNetThrowingWeapon::deactive() {
    QMBattleNetWeapon::deactive();
    _fireType = 0;
}

} // namespace qm
