/*
 * Makes a vertical beam that follows a node: it shoots up with growing speed for 250 ms, stands
 * until 3 seconds have passed, then narrows and is removed at 4 seconds. `active` resets length,
 * width and speed, because `play` changes them step by step.
 */
#include "battle/logic/model/effect/QMBattleKillerLightCylinderEffect.h"

#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Strips.h"
#include "platform/scene/Material.h"

namespace qm {

namespace {
struct Textures {
    Ref<TextureRef> beam;
};
constexpr double WIDTH = 256;
} // namespace

void QMBattleKillerLightCylinderEffect::artResourceInit() { perWorker<Textures>().beam = effectTexture("beam"); }

QMBattleKillerLightCylinderEffect::QMBattleKillerLightCylinderEffect()
    : texture_(effectMaterial(perWorker<Textures>().beam)), sprite_(make<BeamSprite>(WIDTH, 4096, 0.75, 32, texture_)) {
    sprite_->axis = {0, 0, 1};
    sprite_->originOffset = 500;
}

void QMBattleKillerLightCylinderEffect::active(const Ref<Node3D>& attachObject, uint32_t color, double currentTime) {
    startClock(currentTime);
    sprite_->follow(attachObject);
    sprite_->setPosition(attachObject->position());
    tint(*texture_, color, 0.5);
    texture_->alpha = 1;
    sprite_->width = WIDTH;
    sprite_->length = length_ = 0;
    velocity_ = sta;
    sprite_->visible = true;
    show(sprite_);
}

void QMBattleKillerLightCylinderEffect::play(double currentTime) {
    double seconds = stepClock(currentTime);
    if (elapsed < 250) {
        // The first step of 0.05 s adds 32 * 0.05 * 150 = 240 to the length and raises the speed
        // to 72; the second adds 540.
        sprite_->length = length_ += velocity_ * seconds * 150;
        velocity_ += acc * seconds * 100;
    } else if (elapsed >= 4000) {
        stop();
    } else if (elapsed >= 3000) {
        // A step of 0.05 s halves the width. The lower limit of 0.1 keeps a long step from making
        // it zero or negative.
        sprite_->width *= std::max(1 - seconds * 10, 0.1);
    }
}

void QMBattleKillerLightCylinderEffect::stop() {
    sprite_->visible = false;
    hide(sprite_);
}

} // namespace qm
