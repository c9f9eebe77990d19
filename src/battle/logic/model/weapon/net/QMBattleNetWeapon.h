#pragma once
#include "battle/logic/model/weapon/QMBattleWeapon.h"

namespace qm {

/// A remote player's weapon, which is only shown and heard.
class QMBattleNetWeapon : public QMBattleWeapon {
public:
    using QMBattleWeapon::QMBattleWeapon;

    void init(const Ref<WeaponVO>& weaponVO) override;
    void active() override;
    void deactive() override;
    void dispose() override;
    void attackOnce(int32_t type = 0) override;
    virtual void addEffect() {}
};

} // namespace qm
