#pragma once
#include "battle/logic/model/ability/IDamageAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"

namespace qm {

class FireAbilityVO;
class QMBattleFirstPersonCamera;
class QMBattleWeaponDeviationCalculator;

/// The trigger of a gun.
class QMBattleWeaponFireAbility : public QMBattleWeaponAbility, public IDamageAbility {
public:
    explicit QMBattleWeaponFireAbility(const Ref<QMBattleWeapon>& weapon);
    ~QMBattleWeaponFireAbility() override;
    static Ref<QMBattleWeaponFireAbility> of(const QMBattleWeapon& weapon); // none when it is no gun

    void init() override;
    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;
    void start() override;
    void stop() override;
    void deactive() override;
    void dispose() override;

    double firingRate() const;            // shots a second
    void playShot(bool leftHand = false); // to see and to hear, without hits
    bool randomShoot = false;             // scatters: a sniper rifle without its scope
    bool ableToFire = true;               // withheld until a barrel spins

    double damage() const override;
    double attenuation() const override;
    double attackingDomain() const override;
    double lossRate() const override;
    double headShotBonus() const override;
    double upBodyShotBonus() const override;
    double lowBodyShotBonus() const override;
    /// A tracer, and the mark that it leaves.
    void addEffect(const Vector3& start, const Vector3& end, const Vector3& plane) override;

    /// Where a laser leaves the weapon in the own hands.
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
    bool _muzzleSeen = false; // by others, since the last step
    Ref<QMBattleWeaponDeviationCalculator> _deviationCalculator;
    int32_t _fireCnt = 0;              // shots of the burst
    int32_t _fireTurn = 0;             // 0 one-handed, 1 the right hand is next, 2 the left one
    double _fireTimer = 0;             // ms that the muzzle fire still shows
    Vector3 _fireDirection, _fireFrom; // of the last shot
    HitRecords _hitWhat;               // the same
};

} // namespace qm
