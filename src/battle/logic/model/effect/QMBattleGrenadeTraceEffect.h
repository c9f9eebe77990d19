#pragma once
#include "battle/logic/model/effect/IGrenadeTraceEffect.h"

class Ribbon;

namespace qm {

/// A thrown grenade's trail. It ends at once.
class QMBattleGrenadeTraceEffect : public IGrenadeTraceEffect {
public:
    static void artResourceInit() {} // plain colours
    QMBattleGrenadeTraceEffect();

    void active(const Ref<Node3D>& attachObject, const Vector3& direction) override;
    void play() override;
    void stop() override;
    bool isActive() const override;

private:
    Ref<Ribbon> ribbon_;
};

} // namespace qm
