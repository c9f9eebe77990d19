/*
 * Shows one shield picture at a fixed height of 80 and renews it again and again from a long row
 * of key frames.
 */
#include "battle/logic/model/effect/particles/ShieldEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct ShieldEffect::Looks {
    Prototype shield;
};

void ShieldEffect::artResourceInit() {
    perWorker<Looks>() = {prototype(256, cells(40, 8, 8, true, 8), BLENDED, {{0, 1, WHITE, 1}, {30, 1, WHITE, 1}})};
}

ShieldEffect::ShieldEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    local = true;
    // The picture's last key is at step 30, so each key frame takes over as the previous one ends:
    // 0, 30, 60 and so on up to 29970.
    for (int i = 0; i < 1000; ++i) keyAt(i * 30, &ShieldEffect::shieldKeyFrame);
}

void ShieldEffect::shieldKeyFrame(double, double time) { put(perWorker<Looks>().shield, time, {0, 0, 80}); }

} // namespace qm
