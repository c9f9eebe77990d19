/*
 * Schedules its explosion through two private key frame methods, which share the signature that
 * keyAt expects.
 */
#pragma once
#include "battle/logic/model/effect/particles/ExplosionEffect.h"

namespace qm {

/// The explosion of the silver snake grenade.
class SilverSnakeExplosionEffect : public ExplosionEffect {
public:
    static void artResourceInit();
    explicit SilverSnakeExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                        const std::optional<Vector3>& attachPosition = {});

private:
    // Defined in the source file, so that the prototypes can change without touching the users of
    // this header.
    struct Looks;
    void fireAndSmokeDiffusionKeyFrame(double keyTime, double time);
    void fragmentAndSparkKeyFrame(double keyTime, double time);
};

} // namespace qm
