#include "battle/logic/model/effect/QMBattleGunLaserEffect.h"

#include "platform/core/PerWorker.h"
#include "platform/scene/Material.h"
#include "platform/scene/effects/Strips.h"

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
    : sprite_(make<BeamSprite>(38, 10, 0.75, 160, perWorker<Shared>().material)) {
    sprite_->visible = false;
}

void QMBattleGunLaserEffect::active(const Vector3& emission, const Vector3& direction, double distance,
                                    double currentTime) {
    startClock(currentTime);
    direction_ = direction.normalised();
    sprite_->setPosition(emission);
    sprite_->axis = direction_;
    sprite_->length = distance;
    double block = std::min(std::max(distance / (_maxFrame * 2), 100.0), distance / 3);
    speed_ = block / 16;
    sprite_->visible = true;
    show(sprite_);
}

void QMBattleGunLaserEffect::play(double currentTime) {
    double milliseconds = stepClock(currentTime) * 1000;
    if (elapsed > 500) return stop();
    if (elapsed <= 150) return;
    double advance = milliseconds * speed_;
    if (sprite_->length < advance) return stop();
    sprite_->setPosition(sprite_->position() + direction_ * advance);
    sprite_->length -= advance;
}

void QMBattleGunLaserEffect::stop() {
    sprite_->visible = false;
    hide(sprite_);
}

} // namespace qm
