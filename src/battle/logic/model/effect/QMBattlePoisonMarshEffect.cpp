/*
 * Reuses the blood stain textures, tinted with `MARSH_COLOR`, for a decal that fades in, stays and
 * fades out within 1.25 seconds. Each effect picks its picture when it is constructed and keeps
 * it.
 */
#include "battle/logic/model/effect/QMBattlePoisonMarshEffect.h"

#include "battle/logic/model/effect/QMBattleBloodstainEffect.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/Material.h"

namespace qm {

namespace {
struct Statics {
    std::array<Ref<TextureRef>, 4> srcDifRes;
    double zOffset = 0.05;
};

Ref<Material> lookOf(const Ref<TextureRef>& texture) {
    Ref<Material> material = Material::textured(texture);
    material->opaquePass = false, material->alphaThreshold = 1.1;
    return material;
}
} // namespace

void QMBattlePoisonMarshEffect::artResourceInit() {
    perWorker<Statics>().srcDifRes = QMBattleBloodstainEffect::getSrcRes();
}

QMBattlePoisonMarshEffect::QMBattlePoisonMarshEffect()
    : StainDecal(256, lookOf(perWorker<Statics>().srcDifRes[randomPicture()]), MARSH_COLOR,
                 perWorker<Statics>().zOffset) {}

void QMBattlePoisonMarshEffect::play(double currentTime) {
    double seconds = stepClock(currentTime);
    // At 4 per second, alpha gains 1 within 250 ms and loses it again after the first second. The
    // check for the end comes before the one for fading, which would also match.
    if (elapsed < 250) material->alpha += seconds * 4;
    else if (elapsed >= 1250) stop();
    else if (elapsed >= 1000) material->alpha -= seconds * 4;
}

} // namespace qm
