/*
 * Plays a grenade explosion made of a smoke and fire burst, a snake picture above it and three
 * waves of fragments. artResourceInit builds the prototypes once per worker, the constructor only
 * schedules key frames, and the key frame methods read the shared prototypes without changing
 * them. The fragments take their directions from the burst's own ring, so both spread over the
 * same pattern.
 */
#include "battle/logic/model/effect/particles/SilverSnakeExplosionEffect.h"

#include "platform/core/PerWorker.h"

namespace qm {

struct SilverSnakeExplosionEffect::Looks {
    Burst burst;
    Prototype fragment, snake;
};

void SilverSnakeExplosionEffect::artResourceInit() {
    constexpr Colour grey{0.3, 0.3, 0.3};
    // The values are matched to the members of Looks by position. The fragment comes before the
    // snake, and since both have the same type, swapping them would compile and exchange the
    // pictures.
    perWorker<Looks>() = {
        {ring(50, 15, 6, 0.5, 0.5),
         prototype(480, cells(0, 8, 8, true), BLENDED,
                   {{0, 0.4, BLACK, 0},
                    {3, 0.7, BLACK, 0.1},
                    {4, 0.9, BLACK, 0.2},
                    {12, 1, BLACK, 0.25},
                    {48, 1.8, BLACK, 0}}),
         prototype(480, cells(56, 8, 16, true), BLENDED,
                   {{0, 0.6, grey, 0}, {3, 0.85, grey, 0.1}, {4, 1, grey, 0.5}, {18, 1.1, grey, 0}}),
         prototype(600, cells(34), BLENDED, {{0, 0.6, grey, 0.4}, {2, 1, grey, 0.45}, {15, 1, grey, 0}}),
         prototype(1024, cells(88, 8, 8), BLENDED,
                   {{0, 1, grey, 1}, {2, 1, grey, 1}, {5, 1, grey, 0.85}, {24, 1, grey, 0}})},
        prototype(16, cells(38), BLENDED, {{0, 0, grey, 0.9}, {16, 0.5, grey, 0.5}}),
        prototype(256, cells(243, 1, 1, false, 16), BLENDED,
                  {{0, 0, WHITE, 0.6},
                   {3, 1.5, WHITE, 0.6},
                   {4, 1, WHITE, 0.6},
                   {15, 1, WHITE, 0.9},
                   {50, 1, WHITE, 0.95},
                   {60, 1, WHITE, 0}}),
    };
}

// Step 0 starts the burst and the snake, and steps 2, 4 and 8 throw fragments while the smoke is
// still spreading.
SilverSnakeExplosionEffect::SilverSnakeExplosionEffect(const Ref<Node3D>& matchObject3D,
                                                       const std::optional<Vector3>& attachPosition)
    : ExplosionEffect(matchObject3D, attachPosition) {
    keyAt(0, &SilverSnakeExplosionEffect::fireAndSmokeDiffusionKeyFrame);
    for (int step : {2, 4, 8}) keyAt(step, &SilverSnakeExplosionEffect::fragmentAndSparkKeyFrame);
    setLife(8 + 48);
}

void SilverSnakeExplosionEffect::fireAndSmokeDiffusionKeyFrame(double, double time) {
    burst(perWorker<Looks>().burst, time, 5, 5);
    put(perWorker<Looks>().snake, time, {0, 0, 176});
}

void SilverSnakeExplosionEffect::fragmentAndSparkKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    // The number of calls grows with the quality: a qualityLevel of 2 gives 6 + 4 = 10 in each of
    // the three waves.
    for (int i = 0; i < 6 + 2 * qualityLevel; ++i)
        fragmentPair(looks.burst.radioPosList, looks.fragment, keyTime, time);
}

} // namespace qm
