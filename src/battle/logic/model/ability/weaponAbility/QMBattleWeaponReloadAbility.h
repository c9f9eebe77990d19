#pragma once
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"

namespace qm {

class QMBattleWeaponFireAbility;

/// Fills the clip: at once, or shell by shell until the trigger is pulled.
class QMBattleWeaponReloadAbility : public QMBattleWeaponAbility, public IRPCReloadAbility {
public:
    using QMBattleWeaponAbility::QMBattleWeaponAbility;
    ~QMBattleWeaponReloadAbility() override;

    void init() override;
    void deactive() override;
    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;
    void start() override;
    void stop() override;
    void postReload() override; // closes a gun that takes shells

    double reloadTime() const; // ms
    bool autoReload = true;    // an empty clip is reason enough

private:
    enum Status { IDLE = -1, OPENING = 0, LOADING = 1, CLOSING = 2 };

    bool canReload() const, canStartReload() const;
    void turnFire(bool on);
    void checkReload();
    void reload();
    void takeRounds(int32_t rounds); // from the reserve, which ends for the local player only, and never in training
    void addOneBullet();
    void completeReload();
    void fillClip();

    Status _status = IDLE;
    double _preTimer = 0, _postTimer = 0; // ms
    bool _canAddOneBullet = false;
    bool _autoFire = false; // once it has ended
    WeakRef<QMBattleWeaponFireAbility> _fire;
};

} // namespace qm
