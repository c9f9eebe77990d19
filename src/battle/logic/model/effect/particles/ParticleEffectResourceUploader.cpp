/*
 * Holds the two particle textures for each worker and runs the one-time art setup of the particle
 * effects. A worker calls init() first. That stores the textures in its own Statics and then lets
 * the effect classes build the prototypes that their key frames read later. Effects created
 * afterwards only look these up, so nothing has to be built during a battle step.
 */
#include "battle/logic/model/effect/particles/ParticleEffectResourceUploader.h"

#include "battle/logic/model/effect/particles/BioGrenadeTraceEffect.h"
#include "battle/logic/model/effect/particles/BloodSplashEffect.h"
#include "battle/logic/model/effect/particles/BoxEffect.h"
#include "battle/logic/model/effect/particles/C4ExplosionEffect.h"
#include "battle/logic/model/effect/particles/ColaExplosionEffect.h"
#include "battle/logic/model/effect/particles/DumplingsExplosionEffect.h"
#include "battle/logic/model/effect/particles/ElectricBlackHoleEffect.h"
#include "battle/logic/model/effect/particles/ElectricExplosionEffect.h"
#include "battle/logic/model/effect/particles/EvilTransformEffect.h"
#include "battle/logic/model/effect/particles/FireworksEffect.h"
#include "battle/logic/model/effect/particles/GetItemEffect.h"
#include "battle/logic/model/effect/particles/GrenadeExplosionEffect.h"
#include "battle/logic/model/effect/particles/HealingEffect.h"
#include "battle/logic/model/effect/particles/HumanHealingEffect.h"
#include "battle/logic/model/effect/particles/LadderGrenadeExplosionEffect.h"
#include "battle/logic/model/effect/particles/MoonExplosionEffect.h"
#include "battle/logic/model/effect/particles/ShieldEffect.h"
#include "battle/logic/model/effect/particles/SilverSnakeExplosionEffect.h"
#include "battle/logic/model/effect/particles/SmokebangEffect.h"
#include "battle/logic/model/effect/particles/SoccerExplosionEffect.h"
#include "battle/logic/model/effect/particles/SplashExplosionEffect.h"
#include "battle/logic/model/effect/particles/WallHitEffect.h"
#include "battle/logic/model/effect/particles/XmasGrenadeExplosionEffect.h"
#include "battle/logic/model/effect/PooledEffect.h"
#include "platform/core/PerWorker.h"

namespace qm {

// The reference is to the calling worker's own copy, so textures set by init() on one worker are
// not visible through s() on another, which has to run init() itself.
ParticleEffectResourceUploader::Statics& ParticleEffectResourceUploader::s() { return perWorker<Statics>(); }

// An effect class that keeps its prototypes in a per-worker struct has to be listed here. Without
// its call that struct stays default-constructed, and the key frames would find empty prototypes.
void ParticleEffectResourceUploader::init() {
    // The textures are stored before the calls below, so that an artResourceInit which reads s()
    // finds them already set.
    s() = {effectTexture("particleEffect"), effectTexture("particleEffectOp")};
    BioGrenadeTraceEffect::artResourceInit();
    BloodSplashEffect::artResourceInit();
    C4ExplosionEffect::artResourceInit();
    ColaExplosionEffect::artResourceInit();
    DumplingsExplosionEffect::artResourceInit();
    EvilTransformEffect::artResourceInit();
    FireworksEffect::artResourceInit();
    GetItemEffect::artResourceInit();
    GrenadeExplosionEffect::artResourceInit();
    HealingEffect::artResourceInit();
    HumanHealingEffect::artResourceInit();
    MoonExplosionEffect::artResourceInit();
    SilverSnakeExplosionEffect::artResourceInit();
    SplashExplosionEffect::artResourceInit();
    WallHitEffect::artResourceInit();
    XmasGrenadeExplosionEffect::artResourceInit();
    ElectricBlackHoleEffect::artResourceInit();
    ElectricExplosionEffect::artResourceInit();
    SmokebangEffect::artResourceInit();
    LadderGrenadeExplosionEffect::artResourceInit();
    SoccerExplosionEffect::artResourceInit();
    BoxEffect::artResourceInit();
    ShieldEffect::artResourceInit();
}

} // namespace qm
