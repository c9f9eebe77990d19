#include "battle/logic/model/effect/QMBattleBulletEffect.h"

#include "battle/logic/QMBattle.h"
#include "battle/logic/model/effect/particles/WallHitEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Sprite3D.h"

namespace qm {

namespace {
struct Textures {
    Ref<TextureRef> _dankengRes, _daokengRes;
};
} // namespace

void QMBattleBulletEffect::artResourceInit() { perWorker<Textures>() = {effectTexture(ZIDAN), effectTexture(DAO)}; }

QMBattleBulletEffect::QMBattleBulletEffect(const std::string& type) {
    if (type != ZIDAN && type != DAO) throw Error("Error bullet effect type!");
    bool hole = type == ZIDAN;
    texture_ = effectMaterial(hole ? perWorker<Textures>()._dankengRes : perWorker<Textures>()._daokengRes);
    double size = hole ? 15 : 20;
    plane_ = make<Plane>(size, size);
    plane_->setMaterial(texture_);
}

void QMBattleBulletEffect::active(const Vector3& pos, const Vector3& normal, double currentTime) {
    startClock(currentTime);
    layOnSurface(*plane_, pos, normal);
    Ref<WallHitEffect> dust = make<WallHitEffect>();
    dust->setPosition(pos);
    dust->setDirection(normal);
    QMBattle::getInstance()->world->addParticleEffect(dust);
    show(plane_);
}

void QMBattleBulletEffect::play(double currentTime) {
    double seconds = stepClock(currentTime);
    if (elapsed < 4000) texture_->alpha = 1;
    else if (elapsed < 5000) texture_->alpha = std::max(texture_->alpha - seconds * 5, 0.0);
    else stop();
}

void QMBattleBulletEffect::stop() { hide(plane_); }

} // namespace qm
