#pragma once
#include "platform/core/Ref.h"

#include <array>

class Timer;

namespace qm {

struct AttributeSync;

/// The upgrades of a character in a survival battle: permanent and temporary factors.
class QMBattlePveAbility : public Object {
public:
    static constexpr int32_t DEFAULT_DURATION = 20000; // ms

    QMBattlePveAbility();
    ~QMBattlePveAbility() override;
    void init();
    void dispose();

    double getFiringRate() const { return _firingRate.factor(); }
    double getHarmfulness() const { return _harmfulness.factor(); }
    double getReloadRate() const { return _reloadRate.factor(); }
    double getMoveSpeed() const { return _moveSpeed.factor(); }

    // `value`: the factor in percent. `duration`: 0 makes it permanent; with a positive value it lasts 20 seconds.
    void upgradeFiringRate(int32_t value, int32_t duration) { upgrade(_firingRate, value, duration); }
    void upgradeHarmfulness(int32_t value, int32_t duration) { upgrade(_harmfulness, value, duration); }
    void upgradeReloadRate(int32_t value, int32_t duration) { upgrade(_reloadRate, value, duration); }
    void upgradeMoveSpeed(int32_t value, int32_t duration) { upgrade(_moveSpeed, value, duration); }

    void levelSync(const Ref<AttributeSync>& data);
    int32_t firingRateLevel = 0, harmfulnessLevel = 0, reloadRateLevel = 0, moveSpeedLevel = 0, grenadeVolumeLevel = 0;

private:
    struct Multiplier {
        double base = 1, bonus = 1;
        Ref<Timer> timer; // ends the bonus
        double factor() const { return base * bonus; }
    };
    void upgrade(Multiplier& multiplier, int32_t value, int32_t duration);
    void endBonus(Multiplier& multiplier, const char* tip);

    void onFiringRateEnd(), onHarmfulnessEnd(), onReloadRateEnd(), onMoveSpeedEnd();

    Multiplier _firingRate, _harmfulness, _reloadRate, _moveSpeed;
};

} // namespace qm
