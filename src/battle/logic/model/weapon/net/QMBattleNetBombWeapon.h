#pragma once
#include "battle/logic/model/weapon/net/QMBattleNetWeapon.h"

namespace qm {

/// The bomb in a remote player's hands.
class QMBattleNetBombWeapon : public QMBattleNetWeapon {
public:
    using QMBattleNetWeapon::QMBattleNetWeapon;
    void afterMake(); // initialises the weapon with the bomb's data
};

} // namespace qm
