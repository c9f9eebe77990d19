/*
 * Drives itself once created: the constructor schedules three keyframe scripts, which all place
 * their particles through `rise`. The looks they read are made by artResourceInit, which has to
 * run before an effect is shown.
 */
#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// Shown when a human turns into an infected character.
class EvilTransformEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit EvilTransformEffect(const Ref<Node3D>& matchObject3D = {},
                                 const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void smokeKeyFrame(double keyTime, double time);
    void flashKeyFrame(double keyTime, double time);
    void fireKeyFrame(double keyTime, double time);
    void rise(const Prototype& kind, double time, double spread, double lift, double size);
};

} // namespace qm
