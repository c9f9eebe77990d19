/*
 * Wraps one sprite in the world and places it at a followed node or at stored coordinates, plus
 * `offset`. `init` creates the sprite without a material, so `setMaterial` and the other setters
 * that reach into the sprite come after it. `dispose` takes the sprite out again.
 */
#include "battle/logic/model/effect/QMBattleNameplate.h"

#include "battle/logic/model/effect/PooledEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Material.h"

namespace qm {

void QMBattleNameplate::init() {
    sprite_ = make<Sprite3D>(spriteWidth, spriteHeight, Ref<Material>());
    QMBattle::getInstance()->world->addObject(sprite_);
}

Vector3 QMBattleNameplate::place() const {
    return (attachObject ? attachObject->position() : Vector3{x_, y_, z_}) + offset;
}

void QMBattleNameplate::update(double) { sprite_->setPosition(place()); }

void QMBattleNameplate::dispose() {
    if (sprite_) QMBattle::getInstance()->world->removeObject(sprite_);
    // Clearing the reference makes a second `dispose` harmless.
    sprite_ = nullptr;
}

void QMBattleNameplate::resize(double dis) {
    // For `dis` = 500, a width of 128 becomes 64. The shift of a left-aligned sign depends on this
    // width and so is computed again.
    width_ = spriteWidth / referenceDistance * dis;
    height_ = spriteHeight / referenceDistance * dis;
    if (align_ == "left") sprite_->shift = -width_ / 2;
    sprite_->width = width_, sprite_->height = height_;
}

// Moves the sprite at once. If a node is attached, the next `update` puts the sign back at that
// node.
void QMBattleNameplate::setX(double x) {
    x_ = x;
    sprite_->x = x + offset.x;
}

void QMBattleNameplate::setY(double y) {
    y_ = y;
    sprite_->y = y + offset.y;
}

void QMBattleNameplate::setZ(double z) {
    z_ = z;
    sprite_->z = z + offset.z;
}

void QMBattleNameplate::setOriginX(double x) { sprite_->originX = x; }

void QMBattleNameplate::setOriginY(double y) { sprite_->originY = y; }

void QMBattleNameplate::setMaterial(const std::string& name) {
    sprite_->material = effectMaterial(effectTexture(name));
}

void QMBattleNameplate::setAlign(const std::string& align) {
    align_ = align;
    if (align == "left") sprite_->shift = -width_ / 2;
}

bool QMBattleNameplate::alwayOnTop() const { return sprite_->alwaysOnTop; }

void QMBattleNameplate::setAlwayOnTop(bool onTop) { sprite_->alwaysOnTop = onTop; }

void QMBattleNameplate::setPerspectiveScale(bool scale) { sprite_->perspectiveScale = scale; }

} // namespace qm
