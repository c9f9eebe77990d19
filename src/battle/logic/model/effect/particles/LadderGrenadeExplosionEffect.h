#pragma once
#include "battle/logic/model/effect/particles/ExplosionEffect.h"

namespace qm {

/// The explosion of the grenade that belongs to a tier (0 to 5) of the ranking ladder.
class LadderGrenadeExplosionEffect : public ExplosionEffect {
public:
    static void artResourceInit();
    explicit LadderGrenadeExplosionEffect(int32_t tier, const Ref<Node3D>& matchObject3D = {},
                                          const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void fireAndSmokeDiffusionKeyFrame(double keyTime, double time);
    void fragmentKeyFrame(double keyTime, double time);
    void badgeSparkKeyFrame(double keyTime, double time);

    const size_t tier_;
};

} // namespace qm
