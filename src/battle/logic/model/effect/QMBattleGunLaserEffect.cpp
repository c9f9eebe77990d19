/*
 * Shows a beam from the muzzle to the target, then moves its start forward while shortening it by
 * the same amount, so that its far end stays in place. `active` sets the beam and its speed, and
 * `play` must follow in each step.
 */
#include "battle/logic/model/effect/QMBattleGunLaserEffect.h"

#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Strips.h"
#include "platform/scene/Material.h"

namespace qm {

namespace {
struct Shared {
    Ref<Material> material;
};
} // namespace

void QMBattleGunLaserEffect::artResourceInit() {
    perWorker<Shared>().material = effectMaterial(effectTexture("laser"));
}

QMBattleGunLaserEffect::QMBattleGunLaserEffect()
    : _sprite(make<BeamSprite>(38, 10, 0.75, 160, perWorker<Shared>().material)) {
    _sprite->visible = false;
}

void QMBattleGunLaserEffect::active(const Vector3& emission, const Vector3& direction, double distance,
                                    double currentTime) {
    startClock(currentTime);
    _direction = direction.normalised();
    _sprite->setPosition(emission);
    _sprite->axis = _direction;
    _sprite->length = distance;
    // A tenth of the distance, but at least 100 and at most a third of the distance. For 1200
    // units this is 120, so the speed is 7.5 per millisecond and the beam is used up in 160 ms;
    // for 240 units it is 80, which gives 5 and 48 ms.
    double block = std::min(std::max(distance / (_maxFrame * 2), 100.0), distance / 3);
    _speed = block / 16;
    _sprite->visible = true;
    show(_sprite);
}

void QMBattleGunLaserEffect::play(double currentTime) {
    double milliseconds = stepClock(currentTime) * 1000;
    if (elapsed > 500) return stop();
    if (elapsed <= 150) return;
    double advance = milliseconds * _speed;
    // Stopping here keeps the length from becoming negative.
    if (_sprite->length < advance) return stop();
    _sprite->setPosition(_sprite->position() + _direction * advance);
    _sprite->length -= advance;
}

void QMBattleGunLaserEffect::stop() {
    _sprite->visible = false;
    hide(_sprite);
}

} // namespace qm
