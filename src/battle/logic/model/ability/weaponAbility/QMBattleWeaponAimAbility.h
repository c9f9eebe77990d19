#pragma once
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"

namespace qm {

class QMBattleSpeedBuff;
class QMBattleWeaponFireAbility;

/// Zooms in, level by level.
class QMBattleWeaponAimAbility : public QMBattleWeaponAbility {
public:
    explicit QMBattleWeaponAimAbility(const Ref<QMBattleWeapon>& weapon);
    ~QMBattleWeaponAimAbility() override;

    void init() override;
    void active() override;
    void deactive() override;
    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;
    void start() override;
    void stop() override;

    std::vector<double> stats; // factors on the field of view by zoom level; level 0: no zoom

private:
    static constexpr double closeSniperTotalTime = 120; // ms

    bool canAim() const;
    void aim(int32_t level);
    void showScope(bool on);
    void onAttack(), onReload();
    void pause(double ms);
    void updateHero();
    bool isEnemyNear() const;
    void updateRandom();
    void updateTimer(double deltaTime);

    int32_t _sniperStat = 0, _lastSniperStat = 0; // current and previous zoom level
    bool _isSniper = false;
    double _readyToAimTimer = 0; // remaining ms in which zooming is impossible
    /// After a scope was used, the field of view widens from `_closeSniperFromFov` in the next `_closeSniperTime` ms.
    double _closeSniperTime = 0, _closeSniperFromFov = 0;
    bool _isSomeOneNear = false;
    Ref<QMBattleSpeedBuff> _burdenSpeedBuff;
    WeakRef<QMBattleWeaponFireAbility> _fire;
};

} // namespace qm
