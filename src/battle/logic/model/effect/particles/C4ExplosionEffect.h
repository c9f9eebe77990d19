/*
 * Plays an explosion as key frames: one burst of fire, glow and smoke at the start, then later
 * keys that throw fragments and sparks.
 */
#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The particles of the bomb's explosion.
class C4ExplosionEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit C4ExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                               const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void fireAndSmokeDiffusionKeyFrame(double keyTime, double time);
    void fragmentAndSparkKeyFrame(double keyTime, double time);
};

} // namespace qm
