#pragma once
#include "battle/logic/controller/QMBattleController.h"

#include <map>
#include <string>

namespace qm {

class BoxWeaponVO;
class WeaponVO;

/// Looks of weapons and characters that the player has chosen in the game-box client, a separate program on his
/// computer. Only he sees them.
class QMBattleGameBoxController : public QMBattleController {
public:
    void init();
    void dispose();
    bool open = false; // whether the game-box client has sent settings

    void setWeapon(int32_t id);
    void setRole(const std::string& id) { _role = id; }
    void setBloodSwitch(bool opn) { _blood = opn; }
    void setKill(const std::string& prefix) { _kill = prefix; }

    // --- The chosen looks, if any --------------------------------------------------------------------------------
    Ref<BoxWeaponVO> getBoxWeaponIfSet(const Ref<WeaponVO>& weapon) const;
    Ref<WeaponVO> getWeaponIfSet(const Ref<WeaponVO>& weapon) const;
    std::string getRoleIfSet(const std::string& id) const;
    bool getBloodSwitch(bool opn) const;
    std::string getKillIconPrefix() const;

private:
    int32_t overrideOf(const WeaponVO& weapon) const; // id of the weapon to show instead; 0: none

    std::map<int32_t, int32_t> _weapons; // ids of the chosen looks, by `GameBoxWeaponType`
    std::string _role, _kill;
    bool _blood = false;
};

} // namespace qm
