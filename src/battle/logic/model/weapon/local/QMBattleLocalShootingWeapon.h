#pragma once
#include "battle/logic/model/weapon/local/QMBattleLocalWeapon.h"

class Timer;

namespace qm {

class QMBattleShootingWeaponBulletFPAnimation;
class QMBattleWeaponFireAbility;
class QMWorld;

/// A gun with its own code for shots, bursts, ejected shells and the right mouse button. Battles don't use this class:
/// their guns are plain `QMBattleWeapon`s, whose abilities do the same.
class QMBattleLocalShootingWeapon : public QMBattleLocalWeapon {
public:
    static constexpr int32_t BULLET_OBJECT_NUM = 15; // most ejected shells that lie on the ground at once

    explicit QMBattleLocalShootingWeapon(const Ref<QMBattleCharacter>& holdBy);
    ~QMBattleLocalShootingWeapon() override;

    void init(const Ref<WeaponVO>& vo) override;
    void active() override;
    void deactive() override;
    void dispose() override;
    void update(double deltaTime) override;

    bool checkIfCanFire() override; // plays a click if there is no ammunition left
    bool checkIfCanReload() override;
    void useRightClickAbility(bool on);
    int32_t calculateReloadTime() const; // ms

    void fireCalculate(bool randomShoot = false);
    void setupHitPropose(const Ref<QMWorld>& world, int32_t n, bool randomShoot);
    void addBulletEffect(const Ref<WeaponVO>& vo);
    void updateBulletEffect() override;

    void playPreReloadAnimation();
    void playReloadAnimation(double deltaTime);
    void playPostReloadAnimation();

protected:
    void playFireAnimation() override;

private:
    static constexpr bool INFINITE_BULLETS = false;
    static constexpr double PAUSE = 500; // a burst ends after so many ms without a shot

    Ref<QMBattleWeaponFireAbility> fireAbility() const;
    Ref<QMBattleWeaponAbility> findRightClickAbility();
    int32_t burstFromSight() const;
    void playReload(double seconds) const;
    void onCooledDown() { _clickCount = 0; }

    int32_t _clickCount = 0; // shots of the current burst
    Ref<Timer> _coolDownTimer;
    double _lastShoot = 0; // ms until the next shot is possible
    std::vector<Ref<QMBattleShootingWeaponBulletFPAnimation>> _bulletAnimationVec;
    std::vector<Ref<Skin>> _bullets;
    int32_t _bulletRound = 0; // index of the last ejected shell
};

} // namespace qm
