/*
 * Fetches the bomb's weapon data by its type id and initialises the weapon with it.
 */
#include "battle/logic/model/weapon/net/QMBattleNetBombWeapon.h"

#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "config/PropConfig.h"

namespace qm {

void QMBattleNetBombWeapon::afterMake() { init(PropConfig::instance().getWeapon(QMBattleBomb::weaponTypeId)); }

} // namespace qm
