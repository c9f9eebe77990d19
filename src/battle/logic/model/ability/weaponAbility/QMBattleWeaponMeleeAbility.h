#pragma once
#include "battle/logic/model/ability/IDamageAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponAbility.h"

namespace qm {

class MeleeAbilityVO;

/// Slashes and stabs: one hit in the middle of each swing.
class QMBattleWeaponMeleeAbility : public QMBattleWeaponAbility, public IDamageAbility {
public:
    using QMBattleWeaponAbility::QMBattleWeaponAbility;

    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;
    void start() override;
    void stop() override;
    void deactive() override;

    double damage() const override;
    double attenuation() const override { return 0; }
    double attackingDomain() const override { return 0; }
    double lossRate() const override;
    double headShotBonus() const override;
    double upBodyShotBonus() const override;
    double lowBodyShotBonus() const override;
    void addEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) override;

private:
    static constexpr double HIT_POINT = 0.5; // when a swing hits, as a share of its time
    static constexpr double PAUSE = 0.2;     // time from a hit until the next is possible, as a share of a swing

    const MeleeAbilityVO& meleeRow() const;
    double swingTime() const;                        // ms
    Ref<QMBattleWeaponAbility> runningSlash() const; // the slash in progress, if this ability may interrupt it
    bool canStart() const;
    void startCycle();
    void swing();
    void hit();

    bool _hasHit = false;
    double _hitTimer = 0;               // ms until the next hit is possible
    std::vector<std::string> _hitNames; // everything that this swing has hit
};

} // namespace qm
