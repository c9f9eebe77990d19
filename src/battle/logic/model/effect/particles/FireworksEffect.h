/*
 * Schedules one flash and three shells of sparks; each spark script only picks a prototype and
 * hands it to `shell`, which places the sparks.
 */
#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The explosion of fireworks.
class FireworksEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit FireworksEffect(const Ref<Node3D>& matchObject3D = {}, const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void glowKeyFrame(double keyTime, double time);
    // Three shells in different colours.
    void sparkKeyFrame(double keyTime, double time);
    // Starts last, at step 4, after sparkKeyFrame2 at step 3.
    void sparkKeyFrame1(double keyTime, double time);
    void sparkKeyFrame2(double keyTime, double time);
    void shell(const Prototype& spark, double time);
};

} // namespace qm
