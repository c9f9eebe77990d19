#pragma once
#include "battle/logic/model/effect/IGrenadeTraceEffect.h"

class Ribbon;

namespace qm {

/// Behind one who speeds up. Stopped, it runs out.
class QMBattleSpeedUpTraceEffect : public IGrenadeTraceEffect {
public:
    static void artResourceInit() {} // plain colours
    QMBattleSpeedUpTraceEffect();

    void active(const Ref<Node3D>& attachObject, const Vector3& direction) override;
    void play() override;
    void stop() override;
    bool isActive() const override;

private:
    Ref<Ribbon> ribbon_;
};

} // namespace qm
