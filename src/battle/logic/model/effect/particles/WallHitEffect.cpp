/*
 * Plays a short puff of smoke, three sparks and falling dust, started one step apart and thrown
 * along the effect's direction. The scatter is measured against the length of that direction, so a
 * longer direction throws particles both further and wider.
 */
#include "battle/logic/model/effect/particles/WallHitEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct WallHitEffect::Looks {
    Prototype smokePrototype, sparkPrototype, dustPrototype;
};

void WallHitEffect::artResourceInit() {
    using Factor = Material::Factor;
    // The first prototype is built directly because its keys need a separate width and height,
    // such as 1.4 by 0.4, while the short form takes one size. Its key times must therefore be
    // multiplied by FT here.
    perWorker<Looks>() = {
        // Dust that spreads sideways before it fades.
        make<ParticlePrototype>(14, 18, cells(37), true, Factor::sourceAlpha, BLENDED,
                                std::vector<ParticlePrototype::Key>{{1 * FT, 0, 0.2, 0.2, 1, 1, 1, 0.5},
                                                                    {3 * FT, 0, 0.6, 0.6, 1, 1, 1, 0.8},
                                                                    {7 * FT, 0, 1.4, 0.4, 1, 1, 1, 0.6},
                                                                    {15 * FT, 0, 3, 3, 1, 1, 1, 0}}),
        prototype(6, cells(35), ADDITIVE, {{0, 1, WHITE, 1}, {4, 0.4, {1, 1, 0.5}, 0.5}}),
        prototype(4, cells(41), BLENDED,
                  {{0, 1, {0.55, 0.5, 0.25}, 0.8}, {4, 1, {0.6, 0.45, 0.2}, 1}, {12, 1, {0.65, 0.4, 0.15}, 0.5}}),
    };
}

WallHitEffect::WallHitEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    keyAt(0, &WallHitEffect::smokeKeyFrame);
    keyAt(1, &WallHitEffect::sparkKeyFrame);
    keyAt(2, &WallHitEffect::dustKeyFrame);
    // The smoke ends at step 15 and the dust at 2 + 12 = 14, so both are finished within these 17
    // steps.
    setLife(2 + 15);
}

void WallHitEffect::smokeKeyFrame(double, double time) {
    put(perWorker<Looks>().smokePrototype, time, direction() * (time * 15), 1, (0.5 - random()) * 3.14);
}

void WallHitEffect::sparkKeyFrame(double, double time) {
    double spread = direction().length();
    for (int i = 0; i < 3; ++i) {
        Vector3 way = direction();
        // With a direction of length 1 each axis is shifted by up to 0.5 either way. The result is
        // not normalised, so the sparks also differ in speed.
        for (double* part : {&way.x, &way.y, &way.z}) *part += spread * (0.5 - random());
        put(perWorker<Looks>().sparkPrototype, time, way * (time * 400));
    }
}

void WallHitEffect::dustKeyFrame(double, double time) {
    double spread = 0.8 * direction().length();
    for (int i = 0; i < 3 + qualityLevel; ++i) {
        Vector3 way = direction();
        way.x += spread * (0.5 - random());
        way.y += spread * (0.5 - random());
        // The vertical scatter is twice the sideways one: up to 0.8 instead of 0.4 for a direction
        // of length 1.
        way.z += 2 * spread * (0.5 - random());
        Vector3 place = way * (time * 90) + Vector3{0, 0, 45 * time - 700 * time * time};
        // Drawn in its own statement because C++ does not fix the order in which arguments are
        // evaluated. Two random() calls inside put could swap their values between compilers.
        double turn = random() * 6.28;
        put(perWorker<Looks>().dustPrototype, time, place, 0.8 + random() * 0.4, turn);
    }
}

} // namespace qm
