#pragma once
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"
#include "battle/protocol/GrenadeFlight.h"

namespace qm {

class IGrenadeTraceEffect;
class IQMBattleWeaponCalculator;
class WeaponVO;
struct FireInTheHoleReB;

/// Throws the weapon, which flies, bounces and explodes.
class QMBattleWeaponThrowExplosionAbility : public QMBattleWeaponAbility {
public:
    explicit QMBattleWeaponThrowExplosionAbility(const Ref<QMBattleWeapon>& weapon);
    ~QMBattleWeaponThrowExplosionAbility() override;

    void init() override;
    void active() override;
    void deactive() override;
    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;
    void start() override;
    void stop() override;

    /// Starts a throw that the server has reported. Throws of the local player start at once, without the server.
    void throwAndExplosion(const Ref<FireInTheHoleReB>& data);

private:
    static constexpr double WIND_UP = 600, CHANGE_DELAY = 300; // ms

    static Ref<IQMBattleWeaponCalculator> createCalculator(const WeaponVO& weapon);
    bool canStartThrow() const;
    void requestThrow();
    void changeWeapon();
    static void letGo(QMBattleWeapon& weapon, const Vector3& place);
    void fly(double deltaTime);
    void explode();

    WeakRef<QMBattleCharacter> _hold; // the thrower, also after the weapon has left the hand
    Ref<IQMBattleWeaponCalculator> _explosionCalculator;
    Ref<FireInTheHoleReB> _data;
    GrenadeFlight _flight;
    double _throwTimer = 0;     // ms until the thrower takes the next weapon
    double _explosionTimer = 0; // ms until the explosion
    bool _isFlying = false;
    Ref<IGrenadeTraceEffect> _traceEffect;
};

} // namespace qm
