#pragma once
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"

namespace qm {

class FireAbilityVO;

/// Fires the rockets of a rocket launcher.
class QMBattleWeaponMissileAbility : public QMBattleWeaponAbility, public IRPCDamageAbility {
public:
    using QMBattleWeaponAbility::QMBattleWeaponAbility;

    void init() override;
    void reset() override;
    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;
    void start() override;
    void stop() override;
    void deactive() override;

    bool ableToFire = true;
    bool randomShoot = false;
    int32_t clipBulletsNumber = 0, clipCapacity = 0, remainingBulletsNumber = 0; // numbers of rockets

    double firingRate() const; // shots a second
    double damage() const, attenuation() const, attackingDomain() const;
    double headShotBonus() const, upBodyShotBonus() const, lowBodyShotBonus() const, lossRate() const;
    void addEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) override;

private:
    const FireAbilityVO& fireRow() const;
    bool canFire() const, canStartFire() const;
    void fire();
    void playShot();
    void launch();

    bool _canRunningFire = false;
    int32_t _fireCnt = 0;
    int32_t _fireTurn = 0; // hand that fires next: 1 right, 2 left; 0: not a pair of weapons
    double _fireTimer = 0; // remaining ms of the muzzle flash
};

} // namespace qm
