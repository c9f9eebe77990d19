#pragma once
#include "battle/logic/model/weapon/local/QMBattleLocalWeapon.h"

namespace qm {

/// A grenade, flashbang or smoke grenade in the local player's package. Its ability does the throwing.
class QMBattleLocalThrowingWeapon : public QMBattleLocalWeapon {
public:
    static constexpr double gravityAcceleration = 10;
    /// Put away at once.
    static Ref<QMBattleLocalThrowingWeapon> create(const Ref<WeaponVO>& weaponVO, const Ref<QMBattleCharacter>& holder);

    explicit QMBattleLocalThrowingWeapon(const Ref<QMBattleCharacter>& holdBy);

    void init(const Ref<WeaponVO>& vo) override;
    void active() override;
    void deactive() override;
    bool isThrowing() const { return _isThrowing; }

private:
    void resetThrow();

    double _explosionTimer = 0, _fallTimer = 0;
    bool _isThrowing = false;
};

} // namespace qm
