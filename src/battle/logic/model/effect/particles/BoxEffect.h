#pragma once
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

namespace qm {

/// The glow of a box. Only boxes of the types 4 and 5 have one.
class BoxEffect : public KeyframedEffect {
public:
    static void artResourceInit();
    explicit BoxEffect(int32_t boxType, const Ref<Node3D>& matchObject3D = {},
                       const std::optional<Vector3>& attachPosition = {});

private:
    struct Looks;
    void goldenKeyFrame(double keyTime, double time);
    void blueKeyFrame(double keyTime, double time);
};

} // namespace qm
