/*
 * Looks up the bomb's data by its weapon type id and initialises the weapon with it.
 */
#include "battle/logic/model/weapon/local/QMBattleLocalBombWeapon.h"

#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "config/PropConfig.h"

namespace qm {

void QMBattleLocalBombWeapon::afterMake() { init(PropConfig::instance().getWeapon(QMBattleBomb::weaponTypeId)); }

} // namespace qm
