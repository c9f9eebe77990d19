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

void QMBattleBloodstainEffect::artResourceInit() {
    for (size_t i = 0; i < 4; ++i) perWorker<Statics>().srcDifRes[i] = effectTexture("blood" + toText(uint32_t(i + 1)));
}

const std::array<Ref<TextureRef>, 4>& QMBattleBloodstainEffect::getSrcRes() { return perWorker<Statics>().srcDifRes; }

QMBattleBloodstainEffect::QMBattleBloodstainEffect()
    : texture_(effectMaterial(getSrcRes()[randomIndex(4)])),
      plane_(make<Plane>(80, 80)),
      zos(nextLift(perWorker<Statics>().zOffset)) {
    tint(*texture_, toUint32(std::string_view(BLOOD_COLOR)));
    plane_->setMaterial(texture_);
}

void QMBattleBloodstainEffect::active(double px, double py, double pz, double nx, double ny, double nz,
                                      double currentTime) {
    startClock(currentTime);
    layOnSurface(*plane_, {px, py, pz}, {nx, ny, nz});
    plane_->z += zos;
    texture_->alpha = 0;
    show(plane_);
}

void QMBattleBloodstainEffect::play(double currentTime) {
    double seconds = stepClock(currentTime);
    double& alpha = texture_->alpha;
    if (elapsed < 250) alpha = std::min(alpha + seconds * 4, 1.0);
    else if (elapsed < 3000) alpha = 1;
    else if (elapsed < 4000) alpha = std::max(alpha - seconds, 0.0);
    else stop();
}

void QMBattleBloodstainEffect::stop() { hide(plane_); }

} // namespace qm
