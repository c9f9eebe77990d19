// The weapons that are allowed in each kind of battle with limited weapons.
#include "battle/logic/mode/QMBattleGrenadeMode.h"
#include "battle/logic/mode/QMBattleMeleeMode.h"
#include "battle/logic/mode/QMBattlePistolMode.h"
#include "battle/logic/mode/QMBattleSniperMode.h"
#include "battle/logic/QMBattle.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

// One passing check is enough. Melee weapons pass in all four modes defined here.
bool QMBattleSniperMode::isWeaponAllowed(int32_t id) const {
    return WeaponVO::isSniper(id) || WeaponVO::isSnipeRifle(id) || WeaponVO::isMeleeWeapon(id);
}
bool QMBattlePistolMode::isWeaponAllowed(int32_t id) const {
    return WeaponVO::isSecondaryWeapon(id) || WeaponVO::isMeleeWeapon(id);
}
// Unlike the two modes above, this one refuses firearms such as sniper rifles, unless one of the
// two checks also accepts their id.
bool QMBattleGrenadeMode::isWeaponAllowed(int32_t id) const {
    return WeaponVO::isMeleeWeapon(id) || WeaponVO::isThorwingWeapon(id);
}
// The limit applies only while the battle type is BATTLE_MELEE; for other types every id passes.
bool QMBattleMeleeMode::isWeaponAllowed(int32_t id) const {
    return QMBattle::battleType() != QMBattle::BATTLE_MELEE || WeaponVO::isMeleeWeapon(id);
}

} // namespace qm
