/*
 * Plays the life of a black hole as overlapping key frames: a violet explosion at step 0, sparks
 * from step 9 on and the hole itself from step 10. The hole's key frame keeps its age in
 * currentHoleTime, from which the sparks take their spread and size and onRemove() the size of the
 * collapse. That collapse is a separate ElectricExplosionEffect at the same place. The looks come
 * from artResourceInit(), which must run first.
 */
#include "battle/logic/model/effect/particles/ElectricBlackHoleEffect.h"

#include "battle/logic/model/effect/particles/ElectricExplosionEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Random.h"

#include <array>
#include <numbers>

namespace qm {

static constexpr double HEIGHT = 128; // height of the hole's centre above the effect's position

struct ElectricBlackHoleEffect::Looks {
    Prototype explosion, fire, glow, arc, blackHole, light, whirl;
    std::array<Prototype, 6> electricPrototype;
};

void ElectricBlackHoleEffect::artResourceInit() {
    constexpr Colour violet{0.6, 0.2, 1}, dark{0.3, 0, 0.4};
    Looks& looks = perWorker<Looks>();
    looks.explosion = prototype(400, cells(88, 8, 24), BLENDED,
                                {{0, 0.2, violet, 1}, {2, 0.5, violet, 1}, {5, 1, violet, 1}, {12, 1, violet, 0.3}});
    looks.fire = prototype(300, cells(56, 8, 12, true), BLENDED,
                           {{0, 0.4, violet, 0}, {2, 0.85, violet, 0.45}, {5, 1, violet, 0.6}, {18, 1.2, violet, 0}});
    looks.glow = prototype(512, cells(88), ADDITIVE, {{0, 0.6, violet, 0.4}, {3, 1, violet, 0.45}, {15, 1, violet, 0}});

    // An electric arc flickers, and rotates around the middle of its lower edge.
    Ref<ParticleAtlas> arc = cells(65);
    arc->originY = 1;
    // These keys go to ParticlePrototype directly, so each step is turned into a time with FT;
    // they also set width and height apart, which the keys for prototype() with their single scale
    // can't.
    std::vector<ParticlePrototype::Key> flicker;
    for (auto [step, rotation, width, height, alpha] :
         std::initializer_list<std::array<double, 5>>{{0, 0, 0.5, 1.2, 0.95},
                                                      {1, 0, 1, 2.2, 0},
                                                      {2, 0, 1, 2.2, 0},
                                                      {3, 0.2, 0.8, 1.5, 0.95},
                                                      {4, 0, 1, 2.2, 0},
                                                      {6, 0.2, 1, 2.5, 0.95},
                                                      {7, 0, 1, 2.2, 0},
                                                      {8, 0, 0.6, 1, 0.95},
                                                      {9, 0, 1, 2.2, 0}})
        flicker.push_back({step * FT, rotation, width, height, 0.8, 0.6, 1, alpha});
    looks.arc = make<ParticlePrototype>(100, 60, arc, true, Material::Factor::sourceAlpha, ADDITIVE, flicker);

    looks.blackHole = prototype(350, cells(241, 1, 1, false, 16), BLENDED,
                                {{0, 0.1, WHITE, 0.4}, {3, 0.4, WHITE, 1}, {180, 1, WHITE, 1}});
    std::vector<Key> pulse;
    // Every 6 steps, five times a second, the light swings between a small faint picture and a
    // large full one, while both grow: step 0 gives 0.2 * 0.6 = 0.12, step 3 gives 0.617, and the
    // last, step 177, 1.583.
    for (int step = 0; step < 180; step += 3) {
        double scale = step / 180.0 + 0.6;
        if (step % 6 == 0) pulse.push_back({step, 0.2 * scale, {0.6, 0, 1}, 0.2});
        else pulse.push_back({step, scale, {0.6, 0, 1}, 1});
    }
    looks.light = prototype(300, cells(32), ADDITIVE, pulse);
    looks.whirl = prototype(325, cells(64), ADDITIVE, {{0, 0.1, dark, 0.4}, {3, 0.4, dark, 1}, {180, 1, dark, 1}});
    int first = 112;
    for (Prototype& spark : looks.electricPrototype)
        spark = prototype(85, cells(first++, 3, 3, true), ADDITIVE, {{0, 1, WHITE, 1}, {30, 1, WHITE, 1}});
}

ElectricBlackHoleEffect::ElectricBlackHoleEffect(int32_t maxTime, const Ref<Node3D>& matchObject3D,
                                                 const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    // The upper limit fits the 180 steps of the hole's tracks, 6 s; 1 becomes 2 and 10 becomes 6.
    int seconds = std::clamp(maxTime, 2, 6);
    keyAt(0, &ElectricBlackHoleEffect::explosionAndSmokeKeyFrame);
    keyAt(9, &ElectricBlackHoleEffect::electricKeyFrame);
    keyAt(10, &ElectricBlackHoleEffect::blackHoleAndLightKeyFrame);
    // The sparks' track has 30 steps, so one key follows another without a gap and the last ends
    // with the life: for 2 s, keys at 9 and 39 and the end at 69.
    for (int i = 1; i < seconds; ++i) keyAt(30 * i + 9, &ElectricBlackHoleEffect::electricKeyFrame);
    setLife(30 * seconds + 9);
}

void ElectricBlackHoleEffect::explosionAndSmokeKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    const Vector3 middle{0, 0, HEIGHT};
    put(looks.explosion, time, middle);
    put(looks.glow, time, middle);
    putAnyFrame(looks.fire, time, middle);
    double angle = 6 * time + random() * 2 * std::numbers::pi;
    for (auto [width, height] : {std::pair{1.0, 0.8}, {0.8, 0.6}, {1.0, 1.0}, {0.8, 0.6}, {1.0, 1.0}}) {
        // The five arcs stand a fifth of a turn apart, and the whole star turns by 6 radians per
        // second.
        angle += 2 * std::numbers::pi / 5;
        looks.arc->create(*this, time, middle, angle, width, height);
    }
}

void ElectricBlackHoleEffect::blackHoleAndLightKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    const Vector3 middle{0, 0, HEIGHT};
    // Counts from the hole's own key at step 10. Until then it stays 0, and an effect removed that
    // early passes a size of 0 to the collapse.
    currentHoleTime = time;
    put(looks.blackHole, time, middle);
    put(looks.light, time, middle);
    put(looks.whirl, time, middle, 1, 9 * time);
}

void ElectricBlackHoleEffect::electricKeyFrame(double keyTime, double time) {
    // Both grow with the hole: from 50 and 0.55 at the start to 170 and 1.15 after 6 s.
    double side = 20 * currentHoleTime + 50, size = 0.55 + 0.1 * currentHoleTime;
    skipRandom(toInt32((time - keyTime) / 0.16)); // so that the random positions change only every 0.16 seconds
    for (const Prototype& spark : perWorker<Looks>().electricPrototype)
        for (int i = 0; i < 3; ++i) {
            Vector3 place;
            for (double* part : {&place.x, &place.y, &place.z}) *part = (random() - 0.5) * side;
            place.z += HEIGHT;
            double width = size + 0.4 * random(), height = size + 0.4 * random();
            spark->create(*this, time, place, Random::random() * 2 * std::numbers::pi, width, height, 1, index(3));
        }
}

/// Shows the hole's collapse, which is larger the longer the hole was open.
void ElectricBlackHoleEffect::onRemove() {
    // Takes copies of the place and size, not `this`, since the callback runs later, when the
    // effect may be gone. A hole open for 3 s gives 3 / 6 * 300 = 150.
    EventLoop::current().after(0, [place = position(), size = currentHoleTime / 6 * 300] {
        Ref<ElectricExplosionEffect> collapse = make<ElectricExplosionEffect>(size, HEIGHT);
        collapse->setPosition(place);
        QMBattle::getInstance()->world->addParticleEffect(collapse);
    });
}

} // namespace qm
