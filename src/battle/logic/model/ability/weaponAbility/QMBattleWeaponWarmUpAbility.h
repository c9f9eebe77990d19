#pragma once
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"

namespace qm {

class QMBattleWeaponFireAbility;

/// Spins up a gun's barrel. The gun doesn't fire until the barrel spins.
class QMBattleWeaponWarmUpAbility : public QMBattleWeaponAbility {
public:
    static constexpr int32_t STATE_IDLE = 0, STATE_PREPARE = 1, STATE_SPIN = 2;
    static constexpr double PREPARE_DURATION = 300; // ms

    using QMBattleWeaponAbility::QMBattleWeaponAbility;
    ~QMBattleWeaponWarmUpAbility() override;

    void init() override;
    void deactive() override;
    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;
    void start() override;
    void stop() override;

private:
    bool canStartWarmUp() const;
    void updateState();
    void updateTimer(double deltaTime);
    void updateFire();

    int32_t _state = STATE_IDLE;
    bool _done = false;
    bool _fireAction = false; // whether the trigger is held
    WeakRef<QMBattleWeaponFireAbility> _fire;
};

} // namespace qm
