#pragma once
#include "battle/logic/controller/QMBattleController.h"

#include <map>
#include <string>

namespace qm {

class BoxWeaponVO;
class WeaponVO;

/// The looks that the player's game-box client chose for this battle: for this player's eyes only.
class QMBattleGameBoxController : public QMBattleController {
public:
    void init();
    void dispose();
    bool open = false; // whether there are settings of the game-box client

    void setWeapon(int32_t id);
    void setRole(const std::string& id) { _role = id; }
    void setBloodSwitch(bool opn) { _blood = opn; }
    void setKill(const std::string& prefix) { _kill = prefix; }

    // --- Instead of the usual look, if there is something --------------------------------------------------------
    Ref<BoxWeaponVO> getBoxWeaponIfSet(const Ref<WeaponVO>& weapon) const;
    Ref<WeaponVO> getWeaponIfSet(const Ref<WeaponVO>& weapon) const;
    std::string getRoleIfSet(const std::string& id) const;
    bool getBloodSwitch(bool opn) const;
    std::string getKillIconPrefix() const;

private:
    int32_t overrideOf(const WeaponVO& weapon) const; // id of the weapon to show instead; 0: none

    std::map<int32_t, int32_t> _weapons; // by the client's type of weapon
    std::string _role, _kill;
    bool _blood = false;
};

} // namespace qm
