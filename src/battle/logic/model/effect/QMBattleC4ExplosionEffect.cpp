/*
 * Stages the bomb's explosion with a growing disc, a particle burst and a shake of the view.
 * `active` resets the disc, places disc and particles at the bomb and starts the shake; `play`
 * then grows and fades the disc by its own clock and stops it after 700 ms. `artResourceInit` must
 * have run in the worker before the constructor reads the texture.
 */
#include "battle/logic/model/effect/QMBattleC4ExplosionEffect.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/effect/particles/C4ExplosionEffect.h"
#include "battle/logic/model/effect/QMBattleBangShakeEffect.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Sprite3D.h"

namespace qm {

namespace {
struct Textures {
    Ref<TextureRef> srcDifRes;
};
} // namespace

void QMBattleC4ExplosionEffect::artResourceInit() { perWorker<Textures>().srcDifRes = effectTexture("c4Explosition"); }

QMBattleC4ExplosionEffect::QMBattleC4ExplosionEffect()
    : haloTexture(effectMaterial(perWorker<Textures>().srcDifRes)), halo(make<Plane>(256, 256, true)) {
    halo->setMaterials(haloTexture, haloTexture);
}

void QMBattleC4ExplosionEffect::active(const Vector3& pVec, const Vector3& nVec, double currentTime) {
    startClock(currentTime);
    layOnSurface(*halo, pVec, nVec);
    // The last run left the disc enlarged, so size, alpha and growth start over.
    halo->scaleX = halo->scaleY = 1;
    haloTexture->alpha = 0;
    _scaleDelta = 1.2;

    Ref<C4ExplosionEffect> blast = make<C4ExplosionEffect>();
    blast->setPosition(pVec);
    // The view shakes as from a grenade at half the distance.
    const QMBattle& battle = *QMBattle::getInstance();
    // Needs a local player with a character and a model.
    Vector3 player = battle.playerController->localPlayer->character()->model->position();
    // `active` ignores distances above 2500, so halving lets the view shake up to 5000 away; at
    // 4000 the power is that of 2000, 0.055.
    battle.effectController->bangShakeEffect()->active((pVec - player).length() / 2);
    battle.world->addParticleEffect(blast);
    show(halo);
}

void QMBattleC4ExplosionEffect::play(double currentTime) {
    double seconds = stepClock(currentTime);
    // Both scales get the same new value. Growth is about 1.2 * 30 = 36 per second, so after 700
    // ms the scale is near 26.
    halo->scaleX = halo->scaleY += seconds * _scaleDelta * 30;
    _scaleDelta -= 0.01 * seconds;
    double& alpha = haloTexture->alpha;
    // Alpha rises for 200 ms, holds, then falls from 500 ms. The test for 700 must precede that
    // for 500, which is also true by then.
    if (elapsed < 200) alpha = std::min(alpha + seconds * 5, 1.0);
    else if (elapsed >= 700) stop();
    else if (elapsed >= 500) alpha = std::max(alpha - seconds * 5, 0.0);
}

void QMBattleC4ExplosionEffect::stop() { hide(halo); }

} // namespace qm
