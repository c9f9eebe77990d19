/*
 * Lets bright spots and green smoke sink away from a projectile. artResourceInit() stores the
 * looks that the key frames read, so it has to run first. The constructor sets a key at every
 * step, and each key draws its own two spots and one puff of smoke.
 */
#include "battle/logic/model/effect/particles/BioGrenadeTraceEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct BioGrenadeTraceEffect::Looks {
    Prototype smoke, spot;
};

void BioGrenadeTraceEffect::artResourceInit() {
    constexpr Colour green{0.3, 1, 0};
    perWorker<Looks>() = {
        prototype(24, cells(0, 8, 6, true), ADDITIVE,
                  {{0, 0.4, {0.16, 0.56, 0.06}, 0},
                   {2, 0.7, {0.18, 0.48, 0.08}, 0.4},
                   {4, 0.9, {0.1, 0.4, 0}, 0.7},
                   {6, 1, {0.12, 0.32, 0}, 0.9},
                   {32, 1.8, BLACK, 0}}),
        prototype(8, cells(32), ADDITIVE,
                  {{0, 1, green, 1},
                   {2, 0.8, green, 1},
                   {4, 0.9, green, 1},
                   {6, 0.8, green, 1},
                   {8, 0.9, green, 1},
                   {10, 0.8, green, 1},
                   {12, 0.9, green, 1},
                   {24, 0.1, green, 0}}),
    };
}

// With the default of 5 the keys lie at steps 0 to 149 and the life is 149 + 32 = 181 steps, so
// that the last smoke, whose track has 32 steps, can fade out.
BioGrenadeTraceEffect::BioGrenadeTraceEffect(double lifeTime, const Ref<Node3D>& matchObject3D,
                                             const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    int last = 0;
    for (int step = 0; step < lifeTime * 30; ++step) keyAt(last = step, &BioGrenadeTraceEffect::motionKeyFrame);
    setLife(last + 32);
}

void BioGrenadeTraceEffect::motionKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    auto below = [this, time](double side, double sinking) {
        double x = random() * side, y = random() * side;
        return Vector3{x, y, -random() * time * sinking};
    };
    for (auto [side, size] : {std::pair{8.0, 0.4}, {6.0, 0.8}}) {
        // Drawn before the size, because C++ doesn't fix the order in which the arguments of a
        // call are evaluated.
        Vector3 place = below(side, 40);
        put(looks.spot, time, place, size + random() * 0.4);
    }
    put(looks.smoke, time, below(9, 50));
}

} // namespace qm
