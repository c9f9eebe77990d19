/*
 * Plays an animated sprite that follows a node at a fixed offset until its time is up. `active`
 * stores node and offset, and `play` moves the sprite after the node, advances a frame and counts
 * the life. Call `play` only while the effect is active, since `stop` drops the node.
 */
#include "battle/logic/model/effect/QMBattleEvilOnAbilityEffect.h"

#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Material.h"

namespace qm {

QMBattleEvilOnAbilityEffect::Statics& QMBattleEvilOnAbilityEffect::s() { return perWorker<Statics>(); }

void QMBattleEvilOnAbilityEffect::artResourceInit() {
    s().material = effectMaterial(effectTexture("evilOnAbilityAtlas"));
}

QMBattleEvilOnAbilityEffect::QMBattleEvilOnAbilityEffect() : sprite_(make<Sprite3D>(300, 300, s().material)) {
    sprite_->depthOffset = 130;
    // 256 / 64 = 4 columns and 4 rows, which makes 16 frames.
    sprite_->columns = sprite_->rows = totalSize / unitSize;
}

void QMBattleEvilOnAbilityEffect::active(const Ref<Node3D>& matchObject3D, const Vector3& attachPosition,
                                         double timeout) {
    life_ = 0;
    matchObject3D_ = matchObject3D;
    attachPosition_ = attachPosition;
    timeout_ = timeout;
    sprite_->setPosition(matchObject3D->position() + attachPosition);
    show(sprite_);
}

void QMBattleEvilOnAbilityEffect::play() {
    sprite_->setPosition(matchObject3D_->position() + attachPosition_);
    // The shared interval must be set before the effects play; at 0 they wouldn't age.
    life_ += s().interval;
    ++sprite_->frame;
    if (life_ >= timeout_) stop();
}

void QMBattleEvilOnAbilityEffect::stop() {
    hide(sprite_);
    // Lets go of the node, so that the idle effect doesn't hold on to a character that may be
    // gone.
    matchObject3D_ = nullptr;
}

} // namespace qm
