/*
 * Combines the burst inherited from ExplosionEffect, started once, with later volleys of fragments
 * and sparks that fly in the directions of the burst's own ring.
 */
#pragma once
#include "battle/logic/model/effect/particles/ExplosionEffect.h"

namespace qm {

/// The explosion of an ordinary grenade.
class GrenadeExplosionEffect : public ExplosionEffect {
public:
    static void artResourceInit();
    explicit GrenadeExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                    const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void fireAndSmokeDiffusionKeyFrame(double keyTime, double time);
    void fragmentAndSparkKeyFrame(double keyTime, double time);
};

} // namespace qm
