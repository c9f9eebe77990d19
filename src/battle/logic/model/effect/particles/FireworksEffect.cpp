/*
 * Draws a flash with a sinking glow, then three spherical shells of sparks that start one step
 * apart and share the formula in `shell`. Each script recomputes its particles in every frame from
 * the time since its keyframe. artResourceInit must have made the prototypes before the scripts
 * use them.
 */
#include "battle/logic/model/effect/particles/FireworksEffect.h"

#include "platform/core/PerWorker.h"
#include "platform/services/Random.h"

#include <numbers>

namespace qm {

// Height of the flash and of the shells' centre above the effect's position.
static constexpr double zOffset = 200;

struct FireworksEffect::Looks {
    Prototype firePrototype, glowPrototype, sparkPrototype, sparkPrototype1, sparkPrototype2;
};

void FireworksEffect::artResourceInit() {
    constexpr Colour pink{1, 0.8, 0.8};
    perWorker<Looks>() = {
        prototype(425, cells(80, 8, 30), ADDITIVE,
                  {{0, 0.6, WHITE, 0.8}, {2, 0.85, WHITE, 0.85}, {4, 1, WHITE, 1}, {12, 1.5, BLACK, 0.8}}),
        prototype(128, cells(240, 1, 1, false, 16), ADDITIVE,
                  {{0, 0.2, pink, 0.2}, {2, 0.5, pink, 1}, {25, 4, pink, 0}}),
        prototype(24, cells(35), ADDITIVE,
                  {{0, 0.5, {1, 1, 0.8}, 1}, {10, 1, {1, 0.9, 0.6}, 1}, {45, 1.5, {1, 0.8, 0.4}, 0.2}}),
        prototype(22, cells(35), ADDITIVE,
                  {{0, 0.5, {1, 0.8, 0.6}, 1},
                   {10, 1, {1, 0.6, 0.4}, 1},
                   {40, 1.75, {1, 0.4, 0.2}, 1},
                   {45, 1.75, {1, 0.4, 0.2}, 0}}),
        prototype(20, cells(35), ADDITIVE,
                  {{0, 0.5, {1, 0.6, 0.4}, 1},
                   {10, 1, {1, 0.4, 0.3}, 1},
                   {40, 1.75, {1, 0.2, 0.2}, 1},
                   {45, 1.75, {1, 0.4, 0.2}, 0}}),
    };
}

FireworksEffect::FireworksEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    keyAt(0, &FireworksEffect::glowKeyFrame);
    keyAt(2, &FireworksEffect::sparkKeyFrame);
    // The second shell to start uses sparkPrototype2, the third sparkPrototype1.
    keyAt(3, &FireworksEffect::sparkKeyFrame2);
    keyAt(4, &FireworksEffect::sparkKeyFrame1);
    // The last shell starts at step 4 and its sparks last 45 steps.
    setLife(4 + 45);
}

void FireworksEffect::glowKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    putAnyFrame(looks.firePrototype, time, {0, 0, zOffset});
    // The glow holds still for two steps, rises by at most 1.7 and then drops, to about 20 below
    // its start when it has faded at step 25.
    double sinking = std::max(time - 2 * FT, 0.0);
    put(looks.glowPrototype, time, {0, 0, zOffset + 20 * sinking - 60 * sinking * sinking}, 1,
        random() * 2 * std::numbers::pi);
}

void FireworksEffect::sparkKeyFrame(double, double time) { shell(perWorker<Looks>().sparkPrototype, time); }

void FireworksEffect::sparkKeyFrame1(double, double time) { shell(perWorker<Looks>().sparkPrototype1, time); }

void FireworksEffect::sparkKeyFrame2(double, double time) { shell(perWorker<Looks>().sparkPrototype2, time); }

void FireworksEffect::shell(const Prototype& spark, double time) {
    const Vector3 middle{0, 0, 20 * time - 60 * time * time + zOffset};
    // The radius starts at 160 and reaches 271 after 1 s and 349 after 1.5 s, when the sparks end.
    double radius = 160 * (std::log(time * time + 1) + 1);
    auto sparks = [&](int count, double size, double more) {
        for (int i = 0; i < count; ++i) {
            Vector3 way;
            // Picks a point of a cube around zero; normalising it below puts the spark on the
            // sphere's surface.
            for (double* part : {&way.x, &way.y, &way.z}) *part = random() - 0.5;
            double scale = size + random() * more;
            // Sparks twinkle before they go out.
            double alpha = time < 0.7 || Random::random() < 0.5 ? 1 : 0;
            // Alpha is drawn from `Random::random`, not from the effect's repeating `random`, so a
            // spark older than 0.7 s can flicker from frame to frame while its place and size stay
            // consistent.
            spark->create(*this, time, way.normalised() * radius + middle, 0, scale, scale, alpha);
        }
    };
    sparks(30 + 5 * qualityLevel, 1, 0.5);
    sparks(10 + 5 * qualityLevel, 0.3, 0.3);
}

} // namespace qm
