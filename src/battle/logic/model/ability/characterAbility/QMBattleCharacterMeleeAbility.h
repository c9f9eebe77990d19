#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"
#include "battle/logic/model/ability/IDamageAbility.h"

namespace qm {

class WeaponCoefficientVO;

/// Melee attacks without a weapon: infected characters strike with their claws.
class QMBattleCharacterMeleeAbility : public QMBattleCharacterAbility, public IDamageAbility {
public:
    using QMBattleCharacterAbility::QMBattleCharacterAbility;

    void init() override;
    void turn(bool on, const std::string& action = {}) override;
    void start() override;
    void stop() override;
    void deactive() override;
    void update(double deltaTime) override;

    double damage() const override;
    double attenuation() const override { return 0; }
    double attackingDomain() const override { return 0; }
    double lossRate() const override;
    double headShotBonus() const override;
    double upBodyShotBonus() const override;
    double lowBodyShotBonus() const override;
    void addEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) override;

    // --- From the ability's table row ----------------------------------------------------------------------------
    std::string anim;
    double animTime = 0; // seconds of a swing
    double attackRange = 0;
    double length = 0, width = 0, height = 0; // radii of the ellipsoid that is swept forwards to find targets

    double startX = 0, startY = 0, endX = 0, endY = 0; // not used

    // --- Times, as shares of a swing's duration ------------------------------------------------------------------
    double leftTime = 0.5; // not used
    double rightTime = 0.5;
    double meleeTime = 0.1; // pause after a strike

    double meleeTimer = 0;             // remaining ms of the pause after a strike
    bool hasMelee = false;             // whether this swing has reached its strike, even if it hit nothing
    std::vector<std::string> hitArray; // everything that this swing has hit

private:
    bool canStart() const;
    void updateAnimator();
    const WeaponCoefficientVO& coefficients() const;
};

} // namespace qm
