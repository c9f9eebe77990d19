#pragma once
#include "battle/logic/model/effect/IGrenadeTraceEffect.h"

class Ribbon;

namespace qm {

/// A trail in the colours of the rainbow. Stopped, it runs out.
class QMBattleGrenadeRainbowTraceEffect : public IGrenadeTraceEffect {
public:
    static void artResourceInit();
    QMBattleGrenadeRainbowTraceEffect();

    void active(const Ref<Node3D>& attachObject, const Vector3& direction) override;
    void play() override;
    void stop() override;
    void stopImmediately();
    bool isActive() const override;

private:
    Ref<Ribbon> ribbon_;
};

} // namespace qm
