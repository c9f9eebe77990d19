/*
 * Draws blood that fades in, stays and fades out by alpha, with one of four textures kept per
 * worker. `artResourceInit` has to run in a worker before the first stain is created there,
 * because the constructor builds the material from these textures.
 */
#include "battle/logic/model/effect/QMBattleBloodstainEffect.h"

#include "platform/core/Numbers.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/Material.h"

namespace qm {

namespace {
struct Statics {
    std::array<Ref<TextureRef>, 4> srcDifRes;
    double zOffset = 0.05;
};
} // namespace

void QMBattleBloodstainEffect::artResourceInit() {
    int32_t number = 0;
    for (Ref<TextureRef>& texture : perWorker<Statics>().srcDifRes) texture = effectTexture("blood" + toText(++number));
}

const std::array<Ref<TextureRef>, 4>& QMBattleBloodstainEffect::getSrcRes() { return perWorker<Statics>().srcDifRes; }

QMBattleBloodstainEffect::QMBattleBloodstainEffect()
    : StainDecal(80, effectMaterial(getSrcRes()[randomPicture()]), BLOOD_COLOR, perWorker<Statics>().zOffset) {}

void QMBattleBloodstainEffect::play(double currentTime) {
    double seconds = stepClock(currentTime);
    double& alpha = material->alpha;
    // Rising by 4 per second fills the 250 ms; the next branch sets alpha to exactly 1, however
    // the steps fell.
    if (elapsed < 250) alpha = std::min(alpha + seconds * 4, 1.0);
    else if (elapsed < 3000) alpha = 1;
    else if (elapsed < 4000) alpha = std::max(alpha - seconds, 0.0);
    else stop();
}

} // namespace qm
