/*
 * Gives each of six tiers its own colours, blast and badge, chosen by one index. artResourceInit
 * builds the looks of all tiers together and must run first; the constructor keeps a clamped tier,
 * with which the scripts look up the arrays. One script draws the burst and the badge, and the
 * others add falling fragments and sparks around the badge.
 */
#include "battle/logic/model/effect/particles/LadderGrenadeExplosionEffect.h"

#include "platform/core/PerWorker.h"

#include <array>

namespace qm {

// Sizes the arrays and the colour table. Cell numbers are computed from the tier too, so another
// tier also needs its cells in the shared texture.
static constexpr int32_t TIERS = 6;

struct LadderGrenadeExplosionEffect::Looks {
    std::array<Burst, TIERS> bursts;
    std::array<Prototype, TIERS> badges;
    Prototype fragment, badgeSpark;
};

void LadderGrenadeExplosionEffect::artResourceInit() {
    static constexpr std::array<uint32_t, TIERS> _ladderColors{0x474A4D, 0x4A6248, 0xD5D5D5,
                                                               0xFFE400, 0x89BAC9, 0xA256A2};
    constexpr Colour grey{0.3, 0.3, 0.3};
    Looks& looks = perWorker<Looks>();
    // Made before the loop, so all tiers get a copy of the same points.
    const Ring radioPosList = ring(50, 15, 6, 0.5, 0.5);
    for (int tier = 0; tier < TIERS; ++tier) {
        size_t i = static_cast<size_t>(tier);
        double code = _ladderColors[i];
        // Extracts one byte of the colour as a fraction below 1: for 0xFFE400, part(256) is 65508
        // mod 256 = 228, divided by 256 = 0.89. `code` is a double, so lower bytes remain as a
        // small fraction.
        auto part = [code](double unit) { return std::fmod(code / unit, 256) / 256; };
        const Colour tint{part(65536), part(256), part(1)};
        // Tiers are 32 cells apart. The blast takes 8 cells from 144 + 32 * tier and the fire the
        // next 8, so tier 2 uses 208 to 215 and 216 to 223.
        looks.bursts[i] = {
            radioPosList,
            prototype(
                480, cells(0, 8, 8, true), BLENDED,
                {{0, 0.4, tint, 0}, {3, 0.7, tint, 0.1}, {4, 0.9, tint, 0.2}, {12, 1, tint, 0.25}, {48, 1.8, tint, 0}}),
            prototype(480, cells(152 + 32 * tier, 8, 16, true), BLENDED,
                      {{0, 0.6, WHITE, 0}, {3, 0.85, WHITE, 0.1}, {4, 1, WHITE, 0.5}, {18, 1.1, WHITE, 0}}),
            prototype(600, cells(34), BLENDED, {{0, 0.6, tint, 0.4}, {2, 1, tint, 0.45}, {15, 1, tint, 0}}),
            prototype(1024, cells(144 + 32 * tier, 8, 8), BLENDED,
                      {{0, 1, WHITE, 1}, {2, 1, WHITE, 1}, {5, 1, WHITE, 0.85}, {24, 1, WHITE, 0}}),
        };
        // The badge pops up, overshoots and settles.
        looks.badges[i] = prototype(256, cells(245 + tier, 1, 1, false, 16), BLENDED,
                                    {{0, 0, WHITE, 0.6},
                                     {3, 1.5, WHITE, 0.6},
                                     {4, 1, WHITE, 0.6},
                                     {15, 1, WHITE, 0.9},
                                     {40, 1, WHITE, 0.95},
                                     {48, 1, WHITE, 0}});
    }
    looks.fragment = prototype(16, cells(38), BLENDED, {{0, 0, grey, 0.9}, {16, 0.5, grey, 0.5}});
    looks.badgeSpark = prototype(18, cells(70), BLENDED,
                                 {{1, 1, WHITE, 1},
                                  {3, 1.1, WHITE, 1},
                                  {5, 1.2, WHITE, 1},
                                  {7, 1.1, WHITE, 1},
                                  {9, 1, WHITE, 1},
                                  {11, 0.9, WHITE, 1},
                                  {13, 1, WHITE, 0.85},
                                  {15, 0.9, WHITE, 0.66},
                                  {17, 1, WHITE, 0.44},
                                  {19, 1.1, WHITE, 0.2},
                                  {21, 1.2, WHITE, -0.05}});
}

// A tier outside 0 to 5 is clamped, 7 to 5 for example, so the scripts can index the arrays
// without a check.
LadderGrenadeExplosionEffect::LadderGrenadeExplosionEffect(int32_t tier, const Ref<Node3D>& matchObject3D,
                                                           const std::optional<Vector3>& attachPosition)
    : ExplosionEffect(matchObject3D, attachPosition), tier_(static_cast<size_t>(std::clamp(tier, 0, TIERS - 1))) {
    keyAt(0, &LadderGrenadeExplosionEffect::fireAndSmokeDiffusionKeyFrame);
    for (int step : {2, 4, 8}) keyAt(step, &LadderGrenadeExplosionEffect::fragmentKeyFrame);
    // Sparks come every 6, 4 or 2 steps at quality 0, 1 or 2.
    for (int step = 0; step < 60; step += (3 - qualityLevel) * 2)
        keyAt(step, &LadderGrenadeExplosionEffect::badgeSparkKeyFrame);
    setLife(48); // steps of 1/30 second, until the badge has faded
}

void LadderGrenadeExplosionEffect::fireAndSmokeDiffusionKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    burst(looks.bursts[tier_], time, 5, 5);
    // The badge starts at the effect's own position, not at zOffset, and reaches its final height
    // of 250 after about 0.78 s.
    put(looks.badges[tier_], time, {0, 0, badgeHeight(time)});
}

void LadderGrenadeExplosionEffect::fragmentKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    for (int i = 0; i < 6 + 2 * qualityLevel; ++i)
        fragmentPair(looks.bursts[tier_].radioPosList, looks.fragment, keyTime, time);
}

void LadderGrenadeExplosionEffect::badgeSparkKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    Vector3 place = anyOf(looks.bursts[tier_].radioPosList) * 5;
    // Replaces the height of the ring point. `time` counts from the spark's own keyframe, so each
    // spark climbs from 0: after 0.5 s it is at 175 + 20 = 195.
    place.z = badgeHeight(time) + 80 * time * time;
    put(looks.badgeSpark, time, place);
}

} // namespace qm
