#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// Dust and sparks where something hits a wall. `direction` is the wall's normal.
class WallHitEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit WallHitEffect(const Ref<Node3D>& matchObject3D = {}, const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void smokeKeyFrame(double keyTime, double time);
    void sparkKeyFrame(double keyTime, double time);
    void dustKeyFrame(double keyTime, double time);
};

} // namespace qm
