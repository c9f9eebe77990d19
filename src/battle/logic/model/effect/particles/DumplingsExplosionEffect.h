/*
 * An explosion in two stages, a burst and then several throws of pieces, which needs
 * artResourceInit() to have stored its looks before it plays.
 */
#pragma once
#include "battle/logic/model/effect/particles/ExplosionEffect.h"

namespace qm {

/// The explosion of a dumpling grenade.
class DumplingsExplosionEffect : public ExplosionEffect {
public:
    static void artResourceInit();
    explicit DumplingsExplosionEffect(const Ref<Node3D>& matchObject3D = {},
                                      const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void fireAndSmokeDiffusionKeyFrame(double keyTime, double time);
    void fragmentKeyFrame(double keyTime, double time);
};

} // namespace qm
