#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <string>

namespace qm {

/// The bar at the bottom: health, armour, ammunition, kill icons.
class BottomView3D2 : public OverlayUIItem {
public:
    virtual void updateHP(int32_t /*hp*/, int32_t /*armor*/, int32_t /*maxHp*/, int32_t /*maxArmor*/) {}
    virtual void setHealTime(double /*seconds*/) {}
    virtual void updateBullets(int32_t /*bullet*/, int32_t /*capacity*/) {}
    virtual void updateAmmoWeapon(int32_t /*weapon*/) {}
    virtual void updateAce(bool /*ace*/, bool /*grey*/) {}
    virtual void updateIcon(int32_t /*status*/, int32_t /*jishacishu*/, bool /*isRevenge*/) {}
    virtual void addKillCount(const std::string& /*killer*/, const std::string& /*dead*/, const std::string& /*type*/) {
    }
    virtual void changeTo(int32_t /*characterType*/) {}

    virtual void updateMoney(int32_t /*money*/) {} // survival only

    // --- infection and mutation only
    virtual void setCollideWall(bool /*on*/) {}
    virtual void addSkill(const std::string& /*skillName*/, double /*cdSeconds*/) {}
    virtual void startCoolDown(double /*seconds*/) {}
    virtual void setHumanLevel(double /*level*/) {}
    virtual void setLastTime(int32_t /*time*/) {}
    virtual void setDamagePercentage(double /*share*/) {} // mutation only
};

} // namespace qm
