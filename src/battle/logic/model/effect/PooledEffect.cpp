/*
 * Supplies what the battle's effects share: a clock, entering and leaving the world, and helpers
 * for materials and placement. A timed effect calls `startClock` and `show` when it starts,
 * `stepClock` on each step to time its changes, and `hide` when it ends.
 */
#include "battle/logic/model/effect/PooledEffect.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/scene/Material.h"

#include <numbers>

namespace qm {

void PooledEffect::startClock(double currentTime) {
    startTime_ = currentTime;
    elapsed = 0;
}

// Steps of 50 ms return 0.05. `startClock` must come first, or `elapsed` counts from an old start.
double PooledEffect::stepClock(double currentTime) {
    double before = elapsed;
    elapsed = currentTime - startTime_;
    return (elapsed - before) / 1000;
}

void PooledEffect::show(const Ref<Node3D>& node) {
    QMBattle::getInstance()->world->addObject(node);
    active_ = true;
}

void PooledEffect::hide(const Ref<Node3D>& node) {
    if (node) QMBattle::getInstance()->world->removeObject(node);
    active_ = false;
}

Ref<TextureRef> effectTexture(const std::string& name) {
    return QMAssetsManager::instance().effectATFResourceAssets.getValue(name);
}

Ref<Material> effectMaterial(const Ref<TextureRef>& texture) {
    Ref<Material> material = Material::textured(texture, {}, 1, Material::EFFECT);
    material->opaquePass = false, material->alphaThreshold = 1.1;
    return material;
}

void tint(Material& material, uint32_t colour, double alpha) {
    // 0xFF8000 gives 1, 128 / 255 (about 0.5) and 0.
    auto part = [colour](int shift) { return (colour >> shift & 0xFF) / 255.0; };
    material.multiply = {part(16), part(8), part(0), alpha};
}

void layOnSurface(Node3D& node, const Vector3& point, const Vector3& normal) {
    // The gap is one unit only if `normal` has length 1.
    node.setPosition(point + normal);
    // A floor's normal (0, 0, 1) gives pi/2 - pi/2 = 0, so the node stays flat; a wall's
    // horizontal normal gives -pi/2, and `rotationZ` then turns the node to face along it.
    node.rotationX = std::atan2(normal.z, std::hypot(normal.x, normal.y)) - std::numbers::pi / 2;
    node.rotationZ = -std::atan2(normal.x, normal.y);
}

} // namespace qm
