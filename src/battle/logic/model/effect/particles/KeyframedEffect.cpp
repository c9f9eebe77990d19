/*
 * Turns the short notation of the effects, in timeline steps and cell numbers, into the atlases
 * and prototypes of the particle system. The static functions make looks ahead of time, and `ring`
 * uses `Random::random` because it has no effect to draw from; `rising` runs in a live effect and
 * uses its repeating numbers.
 */
#include "battle/logic/model/effect/particles/KeyframedEffect.h"

#include "battle/logic/model/effect/particles/ParticleEffectResourceUploader.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/scene/Camera.h"
#include "platform/services/Random.h"

namespace qm {

// The battle, its world and the camera must exist already, as the pointers aren't checked. The
// quality is read once, so a later change doesn't alter a playing effect.
KeyframedEffect::KeyframedEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : ParticleEffect(matchObject3D, attachPosition),
      qualityLevel(QMBattle::getInstance()->world->camera()->particleEffectLevel) {}

Ref<ParticleAtlas> KeyframedEffect::cells(int first, int count, double framesPerSecond, bool loop, int columns) {
    const ParticleEffectResourceUploader::Statics& textures = ParticleEffectResourceUploader::s();
    return make<ParticleAtlas>(textures.srcDifRes, textures.srcOpRes, columns, columns, first, count, framesPerSecond,
                               loop);
}

KeyframedEffect::Prototype KeyframedEffect::prototype(double size, const Ref<ParticleAtlas>& atlas,
                                                      Material::Factor destination, const std::vector<Key>& keys) {
    std::vector<ParticlePrototype::Key> all;
    // Steps become seconds here, and the one scale fills both scale fields.
    for (const auto& [step, scale, colour, alpha] : keys)
        all.push_back({step * FT, 0, scale, scale, colour.red, colour.green, colour.blue, alpha});
    return make<ParticlePrototype>(size, size, atlas, true, Material::Factor::sourceAlpha, destination, std::move(all));
}

// Heights grow with the distance: ring(50, 15, 10, 0.5, 0.5) gives points 15 to 25 out and 7.5 to
// 25 up. A count of 0 gives an empty ring, which must not be passed to `anyOf`.
KeyframedEffect::Ring KeyframedEffect::ring(int count, double radius, double radiusSpan, double height,
                                            double heightSpan) {
    Ring ring;
    for (int i = 0; i < count; ++i) {
        double angle = Random::random() * 6.18, far = radius + Random::random() * radiusSpan;
        ring.push_back({far * std::cos(angle), far * std::sin(angle), far * (height + Random::random() * heightSpan)});
    }
    return ring;
}

KeyframedEffect::Prototype KeyframedEffect::twinkling(int cell, const Colour& colour) {
    std::vector<Key> keys;
    // Scale alternates between 1 and 0.75, while alpha climbs from 0.2 at step 0 to 1 at step 10
    // and sinks to 0.28 at step 19.
    for (int step = 0; step < 20; ++step)
        keys.push_back({step, step % 2 ? 0.75 : 1, colour, 1 - 0.08 * std::abs(step - 10)});
    return prototype(24, cells(cell), ADDITIVE, keys);
}

Vector3 KeyframedEffect::rising(double time, double turn) {
    // The speed, 256 to 384 per second, is drawn again in each call but comes out the same in each
    // frame. After 0.5 s the height is 115.5 to 179.5.
    double height = (0.8 + 0.4 * random()) * 320 * time - 50 * time * time;
    double angle = random() * 6.18 + turn, radius = 30 + 30 * random();
    return {radius * std::cos(angle), radius * std::sin(angle), height};
}

} // namespace qm
