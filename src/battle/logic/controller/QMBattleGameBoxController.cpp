/*
 * Copies the game-box settings into a few choices and answers which look to show in place of the
 * normal one. `init` fills the choices through the setters; the getters fall back to the normal
 * look while `open` is false or nothing fits.
 */
#include "battle/logic/controller/QMBattleGameBoxController.h"

#include "config/BoxWeaponConfig.h"
#include "config/GameBoxConfig.h"
#include "config/PropConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

void QMBattleGameBoxController::init() {
    const Value& settings = GameBoxConfig::instance().gbSettings;
    if (settings.none()) return;
    open = true;
    const Value model = settings["model"], weapons = model["weapon"];
    for (const auto& [key, weapon] : weapons.members())
        if (const int32_t id = weapon.toInt32(); id != 0) setWeapon(id);
    if (!model["role"].none()) setRole(model["role"].toText());
    // Each number but zero turns the switch on. NaN fails both comparisons and so leaves it off,
    // which a plain `!= 0` would not.
    if (settings["blood"].toNumber() > 0 || settings["blood"].toNumber() < 0) setBloodSwitch(true);
    if (const Value kill = settings["kill"]; !kill.none() && kill.toText() != "0") setKill(kill.toText());
}

void QMBattleGameBoxController::dispose() {
    _weapons.clear();
    _role.clear();
    _kill.clear();
    _blood = false;
}

void QMBattleGameBoxController::setWeapon(int32_t id) {
    // The key is the type of the weapon, so a second id of the same type replaces the first. An id
    // that neither config knows is dropped.
    if (const auto look = BoxWeaponConfig::getWeapons().getValue(toText(id))) _weapons[look->type] = id;
    else if (PropConfig::instance().getWeapon(id)) _weapons[GameBoxWeaponType::getTypeById(id)] = id;
}

int32_t QMBattleGameBoxController::overrideOf(const WeaponVO& weapon) const {
    const auto found = _weapons.find(GameBoxWeaponType::getTypeById(weapon.id));
    return open && found != _weapons.end() ? found->second : 0;
}

Ref<BoxWeaponVO> QMBattleGameBoxController::getBoxWeaponIfSet(const Ref<WeaponVO>& weapon) const {
    return BoxWeaponConfig::getWeapons().getValue(toText(overrideOf(*weapon)));
}
Ref<WeaponVO> QMBattleGameBoxController::getWeaponIfSet(const Ref<WeaponVO>& weapon) const {
    const int32_t id = overrideOf(*weapon);
    return id == 0 ? nullptr : PropConfig::instance().getWeapon(id);
}

std::string QMBattleGameBoxController::getRoleIfSet(const std::string& id) const {
    return open && !_role.empty() ? _role : id;
}
// The choice can turn the switch on but not off: without it, the caller's own value comes back.
bool QMBattleGameBoxController::getBloodSwitch(bool opn) const { return open && _blood ? true : opn; }
std::string QMBattleGameBoxController::getKillIconPrefix() const { return open ? _kill : ""; }

} // namespace qm
