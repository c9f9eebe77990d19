#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The last part of an electric grenade's explosion: its black hole collapses, surrounded by electric arcs.
class ElectricExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    ElectricExplosionEffect(double startSize, double zOffset, const Ref<Node3D>& matchObject3D = {},
                            const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void electricKeyFrame(double keyTime, double time);
    void blackHoleKeyFrame(double keyTime, double time);

    const double centerScale, zOffset;
};

} // namespace qm
