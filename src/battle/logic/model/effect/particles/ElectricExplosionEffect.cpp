/*
 * Shows a ring of electric arcs that races outwards while a black hole shrinks in the middle. The
 * arcs start at step 0 and the hole at step 1, both around the height zOffset, and the
 * constructor's startSize sets the size of the hole only. artResourceInit() must have stored the
 * looks before.
 */
#include "battle/logic/model/effect/particles/ElectricExplosionEffect.h"

#include "platform/core/PerWorker.h"
#include "platform/services/Random.h"

#include <array>
#include <numbers>

namespace qm {

struct ElectricExplosionEffect::Looks {
    std::array<Prototype, 6> electricPrototype;
    Prototype blackHole;
};

void ElectricExplosionEffect::artResourceInit() {
    Looks& looks = perWorker<Looks>();
    int first = 112;
    for (Prototype& arc : looks.electricPrototype)
        arc = prototype(85, cells(first++, 3, 3, true), ADDITIVE,
                        {{0, 1, WHITE, 1}, {12, 1, WHITE, 1}, {18, 1, WHITE, 0}});
    looks.blackHole =
        prototype(325, cells(241, 1, 1, false, 16), BLENDED,
                  {{0, 1.8, WHITE, 0.5}, {5, 1.5, WHITE, 1}, {9, 0.6, WHITE, 0.8}, {12, 0.1, WHITE, 0.5}});
}

// A startSize of 300 shows the hole at the scale of its track, 150 at half of it. The life of 19
// steps covers the arcs, which end at step 18, and the hole, which ends at 1 + 12 = 13.
ElectricExplosionEffect::ElectricExplosionEffect(double startSize, double zOffset, const Ref<Node3D>& matchObject3D,
                                                 const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition), centerScale(startSize / 300), zOffset(zOffset) {
    keyAt(0, &ElectricExplosionEffect::electricKeyFrame);
    keyAt(1, &ElectricExplosionEffect::blackHoleKeyFrame);
    setLife(1 + 18);
}

void ElectricExplosionEffect::electricKeyFrame(double, double time) {
    constexpr int ARCS = 30;
    constexpr double TURN = 2 * std::numbers::pi;
    const Looks& looks = perWorker<Looks>();
    // The radius grows nearly with the square of the time: about 383 after 0.4 s, where the arcs
    // begin to fade, and 845 after 0.6 s, where they vanish.
    double size = 0.55 + 0.3 * time, radius = 2500 * time * time * std::pow(0.9, time);
    double start = (Random::random() + time) / 2; // different in each frame, so that the arcs jitter
    for (int i = 0; i < ARCS; ++i) {
        double angle = TURN * i / ARCS + start;
        Vector3 place{radius * std::cos(angle), radius * std::sin(angle), zOffset + (Random::random() - 0.5) * 100};
        double width = random() * 0.4 + size, height = random() * 0.4 + size;
        // The six looks take turns, so each serves five of the 30 arcs.
        looks.electricPrototype[static_cast<size_t>(i) % looks.electricPrototype.size()]->create(
            *this, time, place, Random::random() * TURN, width, height, 1, random() * 3);
    }
}

void ElectricExplosionEffect::blackHoleKeyFrame(double, double time) {
    put(perWorker<Looks>().blackHole, time, {0, 0, zOffset}, centerScale);
}

} // namespace qm
