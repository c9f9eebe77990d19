#pragma once
#include "battle/logic/model/ability/IDamageAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"

namespace qm {

class FireAbilityVO;
class QMBattleFirstPersonCamera;
class QMBattleWeaponDeviationCalculator;

/// Fires a gun while its trigger is held: spends rounds, finds what the shots hit, and shows their effects.
class QMBattleWeaponFireAbility : public QMBattleWeaponAbility, public IDamageAbility {
public:
    explicit QMBattleWeaponFireAbility(const Ref<QMBattleWeapon>& weapon);
    ~QMBattleWeaponFireAbility() override;
    static Ref<QMBattleWeaponFireAbility> of(const QMBattleWeapon& weapon); // null if the weapon is no gun

    void init() override;
    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;
    void start() override;
    void stop() override;
    void deactive() override;
    void dispose() override;

    double firingRate() const;            // shots a second
    void playShot(bool leftHand = false); // plays a shot's animation, flash and sound only
    bool randomShoot = false;             // whether shots scatter, as those of a sniper rifle without its scope
    bool ableToFire = true;               // false until a rotating barrel spins

    double damage() const override;
    double attenuation() const override;
    double attackingDomain() const override;
    double lossRate() const override;
    double headShotBonus() const override;
    double upBodyShotBonus() const override;
    double lowBodyShotBonus() const override;
    /// Shows a tracer and the mark that the shot leaves.
    void addEffect(const Vector3& start, const Vector3& end, const Vector3& plane) override;

    /// Where a laser leaves the weapon in first-person view. `turn`: yaw of the shooter's model, in radians.
    static Vector3 laserMuzzle(const Vector3& eye, double turn);

private:
    const FireAbilityVO& fireRow() const;
    bool canFire() const, canStartFire() const;
    void press();
    void checkFire();
    void fire();
    void calcFire();
    void shootPellets();
    void shootBullet();
    void calcActors();
    void addLaser();
    void shakeView(QMBattleFirstPersonCamera& eyes);
    void updateFireModel();
    void updateTimer(double deltaTime);

    bool _canRunningFire = false;
    bool _triggerHeld = false;
    bool _muzzleSeen = false; // whether a flash was shown on the third-person weapon since the last step
    Ref<QMBattleWeaponDeviationCalculator> _deviationCalculator;
    int32_t _fireCnt = 0;              // shots of the current burst so far
    int32_t _fireTurn = 0;             // hand that fires next: 1 right, 2 left; 0: not a pair of weapons
    double _fireTimer = 0;             // remaining ms of the muzzle flash
    Vector3 _fireDirection, _fireFrom; // direction and origin of the last shot
    HitRecords _hitWhat;               // everything that the last shot hit
};

} // namespace qm
