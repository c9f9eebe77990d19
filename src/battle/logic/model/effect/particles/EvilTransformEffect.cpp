/*
 * Builds a green fountain of particles from three interleaved keyframe scripts. The constructor
 * deals the steps out to them in turn, and each script passes its own prototype, speeds and size
 * to `rise`, which computes a place from the time since the keyframe. artResourceInit has to fill
 * the looks before a script runs, because `rise` uses the ring and the prototypes without checks.
 */
#include "battle/logic/model/effect/particles/EvilTransformEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct EvilTransformEffect::Looks {
    Ring radioPosList;
    Prototype smoke, flare, fire;
};

void EvilTransformEffect::artResourceInit() {
    perWorker<Looks>() = {
        ring(30, 25, 25),
        prototype(96, cells(0, 8, 6, true), ADDITIVE,
                  {{0, 0.8, {0.5, 1, 0.4}, 0.5},
                   {2, 1.1, {0.4, 0.86, 0.3}, 0.8},
                   {4, 1.3, {0.3, 0.78, 0.2}, 1},
                   {6, 1.4, {0.2, 0.75, 0.1}, 1},
                   {32, 1.8, BLACK, 0}}),
        prototype(128, cells(8, 8, 10, true), ADDITIVE,
                  {{0, 0.8, {0.9, 1, 0.7}, 0.8},
                   {3, 0.9, {0.7, 1, 0.65}, 0.9},
                   {8, 1.1, {0.5, 1, 0.5}, 0.8},
                   {14, 1.26, {0.3, 1, 0.35}, 0.8},
                   {24, 1.47, {0.1, 1, 0.2}, 0}}),
        prototype(128, cells(16, 16, 24, true), ADDITIVE,
                  {{6, 1.53, {0.5, 1, 0.3}, 0},
                   {11, 1.53, {0.4, 1, 0.3}, 0.6},
                   {17, 1.85, {0.3, 0.7, 0.2}, 0.8},
                   {24, 1.98, {0.2, 0.3, 0.2}, 0.2}}),
    };
}

EvilTransformEffect::EvilTransformEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    // Fire comes at steps 0, 3 ... 24 from quality 1 on, flares at 1, 4 ... 25 whatever the
    // quality, and smoke at 11, 14 ... 26 at quality 2 only.
    for (int step = 0; step <= 26; ++step) {
        if (step % 3 == 0 && qualityLevel >= 1) keyAt(step, &EvilTransformEffect::fireKeyFrame);
        if (step % 3 == 1) keyAt(step, &EvilTransformEffect::flashKeyFrame);
        if (step % 3 == 2 && step >= 11 && qualityLevel >= 2) keyAt(step, &EvilTransformEffect::smokeKeyFrame);
    }
    // The last keyframe plus the 32 steps of the smoke, the longest prototype: 26 + 32 = 58 at
    // quality 2.
    setLife((qualityLevel >= 2 ? 26 : 25) + 32);
}

void EvilTransformEffect::smokeKeyFrame(double, double time) {
    rise(perWorker<Looks>().smoke, time, 4, 80, time + 0.5);
}

void EvilTransformEffect::flashKeyFrame(double, double time) {
    rise(perWorker<Looks>().flare, time, 2, 2 * 128, 0.75 + 0.1 * time);
}

void EvilTransformEffect::fireKeyFrame(double, double time) {
    rise(perWorker<Looks>().fire, time, 2, 3 * 128, 0.75 + 0.2 * time);
}

void EvilTransformEffect::rise(const Prototype& kind, double time, double spread, double lift, double size) {
    // Ring points lie 25 to 50 from the axis, so after 0.5 s a flare is 25 to 50 out and 128 up.
    Vector3 place = anyOf(perWorker<Looks>().radioPosList) * (spread * time) + Vector3{0, 0, lift * time};
    kind->create(*this, time, place, 0, size, size, 1, index(kind->atlas->cellCount()));
}

} // namespace qm
