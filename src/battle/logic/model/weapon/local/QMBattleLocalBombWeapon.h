#pragma once
#include "battle/logic/model/weapon/local/QMBattleLocalWeapon.h"

namespace qm {

/// The bomb in the local player's hands.
class QMBattleLocalBombWeapon : public QMBattleLocalWeapon {
public:
    using QMBattleLocalWeapon::QMBattleLocalWeapon;
    void afterMake(); // initialises the weapon with the bomb's data
};

} // namespace qm
