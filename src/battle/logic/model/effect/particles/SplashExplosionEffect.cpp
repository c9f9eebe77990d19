/*
 * Draws a green splash with four waves of drops and rising smoke, and leaves a poison marsh on the
 * ground under it. The drawing runs through key frames that read prototypes shared per worker. The
 * marsh belongs to the game rather than to the picture: onAdded requests it once from the battle's
 * effect controller, separately from the key frames.
 */
#include "battle/logic/model/effect/particles/SplashExplosionEffect.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/core/PerWorker.h"

namespace qm {

// Heights above the effect's origin: the smoke starts at 96, the splash is centred at 1.5 * 96 =
// 144 and the drops start from 36. The smoke rises by upF * 10 = 20 per unit of time.
static constexpr double offsetZ1 = 96, offsetZ2 = 36, upF = 2;

struct SplashExplosionEffect::Looks {
    Ring radioPosList;
    Prototype smokePrototype, dropsPrototype, splashPrototype;
};

void SplashExplosionEffect::artResourceInit() {
    constexpr Colour green{0.5, 1, 0};
    perWorker<Looks>() = {
        ring(50, 10, 10, 0, 1),
        prototype(400, cells(0, 8, 6, true), BLENDED,
                  {{0, 0.4, {0.3, 1, 0}, 0},
                   {2, 0.7, {0.4, 0.95, 0}, 0.1},
                   {4, 0.9, {0.5, 0.9, 0}, 0.2},
                   {6, 1, {0.55, 0.85, 0}, 0.3},
                   {64, 1.8, {0.6, 0.8, 0}, 0}}),
        prototype(14, cells(32), ADDITIVE, {{0, 1, green, 0.2}, {8, 1, green, 0.8}, {15, 1, green, 0}}),
        prototype(512, cells(48, 8, 12), ADDITIVE,
                  {{0, 1, WHITE, 1}, {2, 1, WHITE, 1}, {5, 1, WHITE, 0.75}, {20, 1, WHITE, 0.25}}),
    };
}

SplashExplosionEffect::SplashExplosionEffect(const Ref<Node3D>& matchObject3D,
                                             const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    keyAt(0, &SplashExplosionEffect::splashKeyFrame);
    keyAt(1, &SplashExplosionEffect::dropsKeyFrame);
    keyAt(4, &SplashExplosionEffect::dropsKeyFrame);
    keyAt(5, &SplashExplosionEffect::smokeKeyFrame);
    keyAt(8, &SplashExplosionEffect::dropsKeyFrame);
    keyAt(13, &SplashExplosionEffect::dropsKeyFrame);
    // The smoke starts at step 5 and its last key is at 64, so it has faded by step 69. The last
    // drops end earlier, at 13 + 15 = 28.
    setLife(13 + 64);
}

// Looks for the ground below the effect. The battle and its world must exist when the effect is
// added, because they are used here without a check.
void SplashExplosionEffect::onAdded() {
    const QMBattle& battle = *QMBattle::getInstance();
    Vector3 point, normal;
    bool ground =
        battle.world->getCollider(10, 10, 10)->getCollision(position(), {0, 0, -512}, point, normal, battle.world->map);
    // The point and normal count only after a hit, so that is tested first. A surface that does
    // not face upwards, such as a vertical wall with a normal.z of 0, gets no marsh.
    if (ground && normal.z > 0) battle.effectController->addPoisonMarsh(point, normal);
}

void SplashExplosionEffect::splashKeyFrame(double, double time) {
    put(perWorker<Looks>().splashPrototype, time, {0, 0, 1.5 * offsetZ1});
}

void SplashExplosionEffect::dropsKeyFrame(double keyTime, double time) {
    const Looks& looks = perWorker<Looks>();
    auto drops = [&](int count, double lift, double size) {
        // The drops rise until time is 0.0375 and then fall: at 0.1 the change in height is 6 - 8
        // = -2. The lift makes later waves start higher, as it is multiplied by keyTime.
        const Vector3 rise{0, 0, 60 * time - 800 * time * time + offsetZ2 + lift * keyTime};
        for (int i = 0; i < count; ++i) {
            Vector3 place = anyOf(looks.radioPosList) * (time * 50) + rise;
            put(looks.dropsPrototype, time, place, size + random());
        }
    };
    // With a qualityLevel of 2 a wave has 8 drops of the smaller group and 10 of the larger one.
    int count = 4 + 2 * qualityLevel;
    drops(count, 30, 0.3);
    drops(count + 2, 20, 0.85);
}

void SplashExplosionEffect::smokeKeyFrame(double, double time) {
    const Looks& looks = perWorker<Looks>();
    for (int i = 0; i < 3 + 2 * qualityLevel; ++i)
        putAnyFrame(looks.smokePrototype, time,
                    anyOf(looks.radioPosList) * (time * 8) + Vector3{0, 0, upF * time * 10 + offsetZ1});
}

} // namespace qm
