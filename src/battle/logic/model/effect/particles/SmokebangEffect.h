/*
 * Draws its smoke in two layers, one that stays in place and one that moves outwards, each with
 * its own key frame method.
 */
#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The cloud of a smoke grenade.
class SmokebangEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit SmokebangEffect(double lifeTime, const Ref<Node3D>& matchObject3D = {},
                             const std::optional<Vector3>& attachPosition = {});

private:
    // Kept in the source file, because only the key frames and the art setup use it.
    struct Looks;
    void SmokeDiffusionKeyFrame(double keyTime, double time);
    void SmokeMoveDiffusionKeyFrame(double keyTime, double time);
};

} // namespace qm
