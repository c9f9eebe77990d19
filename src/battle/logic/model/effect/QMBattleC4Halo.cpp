/*
 * Pulses a sprite above the bomb by driving its alpha and size from one sine wave. `active` places
 * and shows it, `play` computes the wave from the elapsed time alone, and `stop` removes it.
 */
#include "battle/logic/model/effect/QMBattleC4Halo.h"

#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Material.h"

namespace qm {

namespace {
struct Textures {
    Ref<TextureRef> srcDifRes;
};
} // namespace

void QMBattleC4Halo::artResourceInit() { perWorker<Textures>().srcDifRes = effectTexture("c4halo"); }

QMBattleC4Halo::QMBattleC4Halo()
    : haloTexture(effectMaterial(perWorker<Textures>().srcDifRes)),
      halo(make<Sprite3D>(haloRadius * 2, haloRadius * 2, haloTexture)) {
    halo->depthOffset = haloRadius * 0.9; // so that the bomb doesn't hide half of the halo
}

void QMBattleC4Halo::active(double px, double py, double pz, double nx, double ny, double nz, double currentTime) {
    startClock(currentTime);
    pVec = {px, py, pz}, nVec = {nx, ny, nz};
    layOnSurface(*halo, pVec, nVec);
    // Lifts the centre by 18 more along z, whatever the surface's normal.
    halo->z += haloRadius * 0.3;
    show(halo);
}

void QMBattleC4Halo::play(double currentTime) {
    stepClock(currentTime);
    double wave = std::sin(elapsed / 210);
    // The wave runs from -1 to 1, so alpha goes from 0.2 to 0.7 and the size from 90 to 150, once
    // in 210 * 2 pi, about 1320 ms.
    haloTexture->alpha = (wave + 1) * 0.25 + 0.2;
    halo->width = halo->height = haloRadius * 2 + wave * scaleDelta;
}

void QMBattleC4Halo::stop() {
    // A second call, or one before `active`, has no effect.
    if (isActive()) hide(halo);
}

} // namespace qm
