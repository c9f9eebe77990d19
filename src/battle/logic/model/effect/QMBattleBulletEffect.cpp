/*
 * Puts a mark on a hit surface, adds a burst of particles to the world, and ends the mark after
 * five seconds. `artResourceInit` stores the textures per worker and must run before marks are
 * constructed there; `active` then starts a mark and `play` ages it.
 */
#include "battle/logic/model/effect/QMBattleBulletEffect.h"

#include "battle/logic/model/effect/particles/WallHitEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/core/PerWorker.h"

namespace qm {

namespace {
struct Textures {
    Ref<TextureRef> _dankengRes, _daokengRes;
};

const Ref<TextureRef>& textureOf(const std::string& type) {
    if (type == QMBattleBulletEffect::ZIDAN) return perWorker<Textures>()._dankengRes;
    if (type == QMBattleBulletEffect::DAO) return perWorker<Textures>()._daokengRes;
    throw Error("Error bullet effect type!");
}
} // namespace

void QMBattleBulletEffect::artResourceInit() { perWorker<Textures>() = {effectTexture(ZIDAN), effectTexture(DAO)}; }

// Any type but `ZIDAN` would get size 20, but only `DAO` does, as `textureOf` throws for others.
QMBattleBulletEffect::QMBattleBulletEffect(const std::string& type)
    : SurfaceDecal(type == ZIDAN ? 15 : 20, effectMaterial(textureOf(type))) {}

void QMBattleBulletEffect::active(const Vector3& pos, const Vector3& normal, double currentTime) {
    lay(pos, normal, currentTime);
    // The dust is made anew for each hit, while the mark itself is reused.
    Ref<WallHitEffect> dust = make<WallHitEffect>();
    dust->setPosition(pos);
    dust->setDirection(normal);
    QMBattle::getInstance()->world->addParticleEffect(dust);
}

void QMBattleBulletEffect::play(double currentTime) {
    double seconds = stepClock(currentTime);
    // Also restores a reused mark that had faded. From 4000 ms alpha falls by 5 per second, so it
    // reaches 0 after 200 ms, before the end at 5000.
    if (elapsed < 4000) material->alpha = 1;
    else if (elapsed < 5000) material->alpha = std::max(material->alpha - seconds * 5, 0.0);
    else stop();
}

} // namespace qm
