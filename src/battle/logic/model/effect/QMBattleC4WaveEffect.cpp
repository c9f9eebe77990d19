/*
 * Shows one of two letter sprites above a bomb site and bobs it up and down until stopped. Both
 * are built at construction and `active` picks the one to show. `play` may run only after
 * `active`, as no sprite is chosen before.
 */
#include "battle/logic/model/effect/QMBattleC4WaveEffect.h"

#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Material.h"

namespace qm {

namespace {
struct Textures {
    Ref<TextureRef> c4a, c4b;
};
constexpr double _scaleDelta = 10;
} // namespace

void QMBattleC4WaveEffect::artResourceInit() { perWorker<Textures>() = {effectTexture("c4a"), effectTexture("c4b")}; }

QMBattleC4WaveEffect::QMBattleC4WaveEffect()
    : c4aSprite3D(make<Sprite3D>(_haloRadius * 2, _haloRadius * 2, effectMaterial(perWorker<Textures>().c4a))),
      c4bSprite3D(make<Sprite3D>(_haloRadius * 2, _haloRadius * 2, effectMaterial(perWorker<Textures>().c4b))) {}

void QMBattleC4WaveEffect::active(const Vector3& pVec, const Vector3& nVec, double currentTime, std::string_view aorb) {
    // Must come before `cSprite3D` changes, or the letter shown so far would stay in the world.
    stop();
    startClock(currentTime);
    // Anything but "a" selects the second sprite.
    cSprite3D = aorb == "a" ? c4aSprite3D : c4bSprite3D;
    cSprite3D->setPosition(pVec + nVec + Vector3{0, 0, 300});
    z = cSprite3D->z;
    show(cSprite3D);
}

void QMBattleC4WaveEffect::play(double currentTime) {
    stepClock(currentTime);
    // Based on the stored `z`, not the current height, so the letter can't drift: it stays within
    // 10 of it, and one swing takes about 1.3 s.
    cSprite3D->z = z + std::sin(elapsed / 210) * _scaleDelta;
}

void QMBattleC4WaveEffect::stop() {
    if (isActive()) hide(cSprite3D);
}

void QMBattleC4WaveEffect::setHaloRadius(double radius) {
    _haloRadius = radius;
    // Both are resized, so a later switch of letter keeps the size.
    for (const Ref<Sprite3D>& sprite : {c4aSprite3D, c4bSprite3D}) sprite->width = sprite->height = radius * 2;
}

} // namespace qm
