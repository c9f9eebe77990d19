#include "battle/logic/model/effect/QMBattlePoisonMarshEffect.h"

#include "battle/logic/model/effect/QMBattleBloodstainEffect.h"
#include "platform/core/Numbers.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/Material.h"
#include "platform/scene/effects/Sprite3D.h"

namespace qm {

namespace {
struct Statics {
    std::array<Ref<TextureRef>, 4> srcDifRes;
    double zOffset = 0.05;
};
} // namespace

void QMBattlePoisonMarshEffect::artResourceInit() {
    perWorker<Statics>().srcDifRes = QMBattleBloodstainEffect::getSrcRes();
}

QMBattlePoisonMarshEffect::QMBattlePoisonMarshEffect()
    : texture_(Material::textured(perWorker<Statics>().srcDifRes[randomIndex(4)])),
      plane_(make<Plane>(256, 256)),
      zos(nextLift(perWorker<Statics>().zOffset)) {
    texture_->opaquePass = false, texture_->alphaThreshold = 1.1;
    tint(*texture_, toUint32(std::string_view(MARSH_COLOR)));
    plane_->setMaterial(texture_);
}

void QMBattlePoisonMarshEffect::active(double px, double py, double pz, double nx, double ny, double nz,
                                       double currentTime) {
    startClock(currentTime);
    layOnSurface(*plane_, {px, py, pz}, {nx, ny, nz});
    plane_->z += zos;
    texture_->alpha = 0;
    show(plane_);
}

void QMBattlePoisonMarshEffect::play(double currentTime) {
    double seconds = stepClock(currentTime);
    if (elapsed < 250) texture_->alpha += seconds * 4;
    else if (elapsed >= 1250) stop();
    else if (elapsed >= 1000) texture_->alpha -= seconds * 4;
}

void QMBattlePoisonMarshEffect::stop() { hide(plane_); }

} // namespace qm
