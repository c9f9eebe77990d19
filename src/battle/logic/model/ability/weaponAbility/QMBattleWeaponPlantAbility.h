#pragma once
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"

namespace qm {

/// The pose of a player who plants the bomb.
class QMBattleWeaponPlantAbility : public QMBattleWeaponAbility {
public:
    using QMBattleWeaponAbility::QMBattleWeaponAbility;

    void init() override;
    void start() override;
    void stop() override;

private:
    std::string _anim;
    double _time = 0; // duration of the pose's clip, in seconds
};

} // namespace qm
