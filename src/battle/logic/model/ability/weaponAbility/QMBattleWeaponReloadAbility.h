#pragma once
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"

namespace qm {

class QMBattleWeaponFireAbility;

/// Fills the clip as a whole, or shell by shell until the trigger is pulled.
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
    void postReload() override; // ends the loading of shells and closes the gun

    double reloadTime() const; // ms
    bool autoReload = true;    // whether an empty clip starts a reload

private:
    enum Status { IDLE = -1, OPENING = 0, LOADING = 1, CLOSING = 2 };

    bool canReload() const, canStartReload() const;
    void turnFire(bool on);
    void checkReload();
    void reload();
    /// Moves rounds from the reserve to the clip. For remote players and in training, the reserve never shrinks.
    void takeRounds(int32_t rounds);
    void addOneBullet();
    void completeReload();
    void fillClip();

    Status _status = IDLE;
    double _preTimer = 0, _postTimer = 0; // remaining ms of opening and of closing the gun
    bool _canAddOneBullet = false;
    bool _autoFire = false; // whether to fire as soon as the reload has ended
    WeakRef<QMBattleWeaponFireAbility> _fire;
};

} // namespace qm
