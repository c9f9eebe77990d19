/*
 * Fills an area with smoke that lasts 600 steps. A still core and an outer layer that drifts apart
 * are both made from one smoke prototype and one ring of places, which artResourceInit prepares
 * for each worker. The constructor schedules both layers at step 0, and their methods work out
 * place and size from the time alone, apart from the random choices.
 */
#include "battle/logic/model/effect/particles/SmokebangEffect.h"

#include "platform/core/PerWorker.h"
#include "platform/services/Random.h"

namespace qm {

struct SmokebangEffect::Looks {
    Ring radioPosList;
    Prototype smoke;
};

void SmokebangEffect::artResourceInit() {
    constexpr Colour reddish{0.55, 0.5, 0.5}, greenish{0.5, 0.55, 0.5};
    Looks& looks = perWorker<Looks>();
    looks.radioPosList = ring(50, 15, 10);
    // The z of a place is no height here. It holds a random drift factor from 0 to 0.3, and both
    // key frame methods set it to zero before they use the place for a particle.
    for (Vector3& place : looks.radioPosList) place.z = Random::random() * 0.3;
    looks.smoke = prototype(600, cells(8, 8, 12, true), BLENDED,
                            {{0, 0.3, reddish, 0.5},
                             {2, 0.8, greenish, 0.8},
                             {4, 0.9, reddish, 0.8},
                             {500, 1, greenish, 0.8},
                             {600, 1.2, {0.5, 0.5, 0.5}, 0}});
}

SmokebangEffect::SmokebangEffect(double /*lifeTime*/, const Ref<Node3D>& matchObject3D,
                                 const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    // Registering the same method several times multiplies the particles: with a qualityLevel of 2
    // the core gets 3 * 2 and the outer layer 4 * 2.
    for (int i = 0; i < 3; ++i) keyAt(0, &SmokebangEffect::SmokeDiffusionKeyFrame);
    for (int i = 0; i < 4; ++i) keyAt(0, &SmokebangEffect::SmokeMoveDiffusionKeyFrame);
    setLife(600);
}

void SmokebangEffect::SmokeDiffusionKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    // Grows from 0.8 and reaches the limit of 2 when time is about 3.5.
    double size = std::min(0.8 + 0.1 * time * time, 2.0);
    for (int i = 0; i < qualityLevel; ++i) {
        Vector3 place = anyOf(looks.radioPosList) * 5;
        place.z = 0;
        looks.smoke->create(*this, time, place, 0, size, size, 0.8, random() * 8);
    }
}

void SmokebangEffect::SmokeMoveDiffusionKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    double size = std::min(0.5 + 0.01 * time * time, 1.5);
    for (int i = 0; i < qualityLevel; ++i) {
        Vector3 place = anyOf(looks.radioPosList) * 10;
        // Scaling by 10 also scales z, so the factor is now 0 to 3. With a factor of 1 and a time
        // of 10 the drift is 100, and it stops at 500.
        double drift = std::min(time * time * place.z, 500.0);
        // copysign makes the drift point away from the centre on either side of each axis.
        place.x += std::copysign(drift, place.x);
        place.y += std::copysign(drift, place.y);
        place.z = 0;
        looks.smoke->create(*this, time, place, 0, size, size, 0.5, random() * 8);
    }
}

} // namespace qm
