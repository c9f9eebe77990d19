/*
 * Keeps a box glowing by starting the same glow again and again: types 4 and 5 get key frames,
 * other types none.
 */
#include "battle/logic/model/effect/particles/BoxEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct BoxEffect::Looks {
    Prototype golden, blue;
};

void BoxEffect::artResourceInit() {
    auto glow = [](int first) {
        return prototype(196, cells(first, 8, 10, true, 16), BLENDED, {{0, 1, WHITE, 1}, {10, 1, WHITE, 1}});
    };
    perWorker<Looks>() = {glow(208), glow(224)};
}

BoxEffect::BoxEffect(int32_t boxType, const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    if (boxType != 4 && boxType != 5) return;
    // A glow's track has 10 steps, so each key starts where the one before ends; the last, at step
    // 9990, ends at 10000, about 333 s at 30 steps per second.
    for (int i = 0; i < 1000; ++i) keyAt(i * 10, boxType == 4 ? &BoxEffect::goldenKeyFrame : &BoxEffect::blueKeyFrame);
}

void BoxEffect::goldenKeyFrame(double, double time) { put(perWorker<Looks>().golden, time, {0, 0, 50}); }

void BoxEffect::blueKeyFrame(double, double time) { put(perWorker<Looks>().blue, time, {0, 0, 10}); }

} // namespace qm
