/*
 * Splits an explosion into two independent parts: particles, which are handed to the world and not
 * kept, and a scorch mark, which stays under this object's control. `artResourceInit` stores the
 * textures from which the constructor builds two planes, so it must have run before on the same
 * worker. `active` picks a plane, lays it on the ground and starts the clock; `playAll` then steps
 * that clock and fades the mark until it is hidden. The object is reusable, so `active` first
 * clears the mark of the explosion before.
 */
#include "battle/logic/model/effect/QMBattleExplosionEffect.h"

#include "battle/logic/model/effect/particles/ColaExplosionEffect.h"
#include "battle/logic/model/effect/particles/DumplingsExplosionEffect.h"
#include "battle/logic/model/effect/particles/ElectricBlackHoleEffect.h"
#include "battle/logic/model/effect/particles/FireworksEffect.h"
#include "battle/logic/model/effect/particles/GrenadeExplosionEffect.h"
#include "battle/logic/model/effect/particles/LadderGrenadeExplosionEffect.h"
#include "battle/logic/model/effect/particles/MoonExplosionEffect.h"
#include "battle/logic/model/effect/particles/SilverSnakeExplosionEffect.h"
#include "battle/logic/model/effect/particles/SoccerExplosionEffect.h"
#include "battle/logic/model/effect/particles/XmasGrenadeExplosionEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/core/Numbers.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Sprite3D.h"

namespace qm {

namespace {
struct Textures {
    Ref<TextureRef> normalCharredDifRes, xmasCharredDifRes;
};

// Only the electric type uses `lifeTime`. Types without a case of their own, `TYPE_NORMAL` among
// them, get the grenade's particles.
Ref<ParticleEffect> particles(int32_t type, double lifeTime) {
    using Effect = QMBattleExplosionEffect;
    switch (type) {
    case Effect::TYPE_XMAS: return make<XmasGrenadeExplosionEffect>();
    case Effect::TYPE_SILVER_SNAKE: return make<SilverSnakeExplosionEffect>();
    case Effect::TYPE_COLA: return make<ColaExplosionEffect>();
    case Effect::TYPE_DUMPLINGS: return make<DumplingsExplosionEffect>();
    case Effect::TYPE_MOON: return make<MoonExplosionEffect>();
    case Effect::TYPE_FIREWORKS: return make<FireworksEffect>();
    case Effect::TYPE_ELECTRIC: return make<ElectricBlackHoleEffect>(toInt32(lifeTime));
    case Effect::TYPE_LADDER_HEITIE:
    case Effect::TYPE_LADDER_QINGTONG:
    case Effect::TYPE_LADDER_BAIYIN:
    case Effect::TYPE_LADDER_HUANGJIN:
    case Effect::TYPE_LADDER_BINGZUAN:
    // The particles take an index from 0 to 5, for example 12 - 9 = 3 for `TYPE_LADDER_HUANGJIN`.
    // The six ladder constants must therefore stay consecutive and in this order.
    case Effect::TYPE_LADDER_ZIJIN: return make<LadderGrenadeExplosionEffect>(type - Effect::TYPE_LADDER_HEITIE);
    case Effect::TYPE_ZUQIU: return make<SoccerExplosionEffect>();
    default: return make<GrenadeExplosionEffect>();
    }
}

/// The colour of the scorch mark that an explosion of this type leaves.
Material::Colour charredColour(int32_t type) {
    using Effect = QMBattleExplosionEffect;
    switch (type) {
    case Effect::TYPE_SILVER_SNAKE: return {0.08, 0.05, 0, 1};
    case Effect::TYPE_COLA: return {0.2, 0.05, 0, 1};
    case Effect::TYPE_DUMPLINGS: return {0, 0.3, 0, 1};
    case Effect::TYPE_MOON: return {0.5, 0.55, 0, 1};
    case Effect::TYPE_FIREWORKS: return {0.3, 0.05, 0, 1};
    case Effect::TYPE_ELECTRIC: return {0, 0.05, 0.3, 1};
    // Black, for `TYPE_NORMAL`, `TYPE_ZUQIU` and the ladder types. `active` does not ask for a
    // colour for `TYPE_XMAS`.
    default: return {0, 0, 0, 1};
    }
}
} // namespace

void QMBattleExplosionEffect::artResourceInit() {
    perWorker<Textures>() = {effectTexture("charred"), effectTexture("xmasCharred")};
}

QMBattleExplosionEffect::QMBattleExplosionEffect()
    : _normalCharredTexture(effectMaterial(perWorker<Textures>().normalCharredDifRes)),
      _xmasCharredTexture(effectMaterial(perWorker<Textures>().xmasCharredDifRes)),
      _normalCharred(make<Plane>(256, 256)),
      _xmasCharred(make<Plane>(256, 256)) {
    _normalCharred->setMaterial(_normalCharredTexture);
    _xmasCharred->setMaterial(_xmasCharredTexture);
}

void QMBattleExplosionEffect::active(int32_t type, const Vector3& pos, double currentTime, double lifeTime) {
    startClock(currentTime);
    hide(_currentCharred);

    bool xmas = type == TYPE_XMAS;
    _currentCharred = xmas ? _xmasCharred : _normalCharred;
    _currentCharredTexture = xmas ? _xmasCharredTexture : _normalCharredTexture;
    // The plane is reused, so its tint has to be set at each activation; otherwise a mark would
    // keep the colour of an earlier explosion.
    if (!xmas) _normalCharredTexture->multiply = charredColour(type);

    QMWorld& world = *QMBattle::getInstance()->world;
    Vector3 point, normal;
    // Searches for a surface up to 128 units below the explosion. If there is none, as with a
    // burst high in the air, no mark is laid, but the particles still play.
    if (world.getCollider(10, 10, 10)->getCollision(pos, {0, 0, -128}, point, normal, world.map)) {
        _normalCharredTexture->alpha = 0.95;
        layOnSurface(*_currentCharred, point, normal);
        show(_currentCharred);
    }

    Ref<ParticleEffect> effect = particles(type, lifeTime);
    effect->setPosition(pos);
    world.addParticleEffect(effect);
}

void QMBattleExplosionEffect::playAll(double currentTime) {
    _currentDeltaTimeS = stepClock(currentTime);
    if (isActive()) play();
}

// Keeps the mark opaque for 10 seconds, then takes 5 per second off its alpha. A step of 0.05 s
// takes off 0.25, so the mark is invisible after four steps, well before `stop` at 12 seconds.
// Needs the material that `active` has chosen.
void QMBattleExplosionEffect::play() {
    double& alpha = _currentCharredTexture->alpha;
    if (elapsed < 10000) alpha = 1;
    else if (elapsed < 12000) alpha = std::max(alpha - _currentDeltaTimeS * 5, 0.0);
    else stop();
}

void QMBattleExplosionEffect::stop() { hide(_currentCharred); }

} // namespace qm
