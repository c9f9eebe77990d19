/*
 * Starts, plays and stops the battle's short-lived effects. `init` prepares the shared art and
 * builds the effects once; until then the pools hold null references, so it must run before
 * anything is added or updated. The add methods take the next effect of a pool and activate it,
 * and `update` then plays the active ones in each step. `dispose` stops them but keeps the
 * objects, so the next battle can use them without a new setup.
 */
#include "battle/logic/controller/QMBattleEffectController.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/effect/particles/ParticleEffectResourceUploader.h"
#include "battle/logic/model/effect/QMBattleBangShakeEffect.h"
#include "battle/logic/model/effect/QMBattleBloodstainEffect.h"
#include "battle/logic/model/effect/QMBattleBulletEffect.h"
#include "battle/logic/model/effect/QMBattleC4ExplosionEffect.h"
#include "battle/logic/model/effect/QMBattleC4Halo.h"
#include "battle/logic/model/effect/QMBattleC4WaveEffect.h"
#include "battle/logic/model/effect/QMBattleEvilOnAbilityEffect.h"
#include "battle/logic/model/effect/QMBattleExplosionEffect.h"
#include "battle/logic/model/effect/QMBattleGrenadeRainbowTraceEffect.h"
#include "battle/logic/model/effect/QMBattleGrenadeTraceEffect.h"
#include "battle/logic/model/effect/QMBattleGunLaserEffect.h"
#include "battle/logic/model/effect/QMBattleKillerBoard.h"
#include "battle/logic/model/effect/QMBattleKillerLightCylinderEffect.h"
#include "battle/logic/model/effect/QMBattlePoisonMarshEffect.h"
#include "battle/logic/model/effect/QMBattleSpeedUpTraceEffect.h"
#include "battle/logic/model/effect/QMBattleTrajectoryEffect.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "constants/PlatformConstants.h"
#include "hub/QMGameEngine.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Node3D.h"

namespace qm {

// Both the start times given to effects and the times they are played with come from this clock,
// so they can be compared.
static double now() { return static_cast<double>(Clock::runtimeMs()); }

/// Calls `play` for all effects that are shown.
static void playAll(const auto& effects, auto... time) {
    // The time is optional, because some effects are played without one.
    for (const auto& effect : effects)
        if (effect->isActive()) effect->play(time...);
}

QMBattleEffectController& QMBattleEffectController::instance() {
    struct Statics {
        Ref<QMBattleEffectController> _instance = make<QMBattleEffectController>();
    };
    // The per-worker storage holds the reference, so the controller outlives this call.
    return *perWorker<Statics>()._instance;
}

void QMBattleEffectController::init() {
    // The flag is set at the very end. If a step throws, the next call starts from the beginning.
    if (_init) return;
    ParticleEffectResourceUploader::init();
    QMBattleBloodstainEffect::artResourceInit();
    QMBattleBulletEffect::artResourceInit();
    QMBattleC4ExplosionEffect::artResourceInit();
    QMBattleC4Halo::artResourceInit();
    QMBattleEvilOnAbilityEffect::artResourceInit();
    QMBattleExplosionEffect::artResourceInit();
    QMBattleGrenadeRainbowTraceEffect::artResourceInit();
    QMBattleGrenadeTraceEffect::artResourceInit();
    QMBattleGunLaserEffect::artResourceInit();
    QMBattleKillerLightCylinderEffect::artResourceInit();
    QMBattlePoisonMarshEffect::artResourceInit(); // after `QMBattleBloodstainEffect`, whose textures it shares
    QMBattleC4WaveEffect::artResourceInit();
    QMBattleSpeedUpTraceEffect::artResourceInit();
    // After the shared art above, so that no effect is built before its class is prepared.
    buildPools();
    _c4halo = make<QMBattleC4Halo>();
    _c4explo = make<QMBattleC4ExplosionEffect>();
    _bangShake = make<QMBattleBangShakeEffect>();
    _killerBoard = make<QMBattleKillerBoard>();
    _killerBoard->init();
    _init = true;
}

void QMBattleEffectController::buildPools() {
    // Shots and cuts use the same class with a different kind. Their separate pools keep a burst
    // of shots from replacing the marks of cuts.
    _shotEffectVec.fill(QMBattleBulletEffect::ZIDAN);
    _cutEffectVec.fill(QMBattleBulletEffect::DAO);
    _explosionEffect.fill();
    _laserEffect.fill();
    _evilSkillEffect.fill();
    _bloodstainEffect.fill();
    _poisonMarshEffect.fill();
    _grenadeTraceEffect.fill();
    _speedUpTraceEffect.fill();
    _grenadeRainbowTraceEffect.fill();
    _beamEffect.fill();
}

void QMBattleEffectController::update(double deltaTime) {
    // Read once, so that the effects played with it see the same moment within a step.
    double time = now();
    // A reference to the shared string, so each assignment below records the current stage.
    // Effects without a stage of their own run under the last name: the lasers, for instance,
    // under that of the explosions.
    std::string& step = QMBattle::s().EnterFrameStackInfo;
    step = "EffectControllerUpdate.ShotEffectPlay";
    playAll(_shotEffectVec.effects, time);
    step = "EffectControllerUpdate.CutEffectPlay";
    playAll(_cutEffectVec.effects, time);
    step = "EffectControllerUpdate.ExplosionEffectPlay";
    // Called for active and idle explosions alike, unlike the other pools.
    for (const Ref<QMBattleExplosionEffect>& effect : _explosionEffect.effects) effect->playAll(time);
    playAll(_laserEffect.effects, time);

    QMBattleEvilOnAbilityEffect::Statics& skills = QMBattleEvilOnAbilityEffect::s();
    // Must be done before the skill effects are played, as they share these values. With
    // `lastTime` 1000 and a time of 1016, `interval` becomes 16 and `lastTime` 1016.
    skills.interval = toInt32(time) - skills.lastTime;
    skills.lastTime += skills.interval;
    playAll(_evilSkillEffect.effects);

    playAll(_bloodstainEffect.effects, time);
    playAll(_poisonMarshEffect.effects, time);
    playAll(_beamEffect.effects, time);
    if (_c4halo->isActive()) _c4halo->play(time);
    playAll(_c4Wave, time);
    if (_c4explo->isActive()) _c4explo->play(time);

    step = "EffectControllerUpdate.GrenadeTraceEffectPlay";
    playAll(_grenadeTraceEffect.effects);
    playAll(_speedUpTraceEffect.effects);
    playAll(_grenadeRainbowTraceEffect.effects);
    step = "EffectControllerUpdate.TrajectoryEffectUpdate";
    QMBattleTrajectoryEffect::instance().update(deltaTime);
    step = "EffectControllerUpdate.ShakeEffectUpdate";
    _bangShake->update(deltaTime);
    _killerBoard->update(deltaTime);
}

void QMBattleEffectController::dispose() {
    // Without `init` the pools hold only null references, which the loops below would call.
    // `_init` stays true afterwards, so a later `init` returns at once and the existing effects
    // are used again.
    if (!_init) return;
    auto stopAll = [](const auto& effects) {
        for (const auto& effect : effects) effect->stop();
    };
    stopAll(_shotEffectVec.effects);
    stopAll(_cutEffectVec.effects);
    stopAll(_explosionEffect.effects);
    stopAll(_laserEffect.effects);
    stopAll(_evilSkillEffect.effects);
    stopAll(_bloodstainEffect.effects);
    stopAll(_poisonMarshEffect.effects);
    stopAll(_grenadeTraceEffect.effects);
    stopAll(_speedUpTraceEffect.effects);
    // This pool is ended with `stopImmediately`, where the other trails get `stop`.
    for (const auto& trace : _grenadeRainbowTraceEffect.effects) trace->stopImmediately();
    stopAll(_beamEffect.effects);
    _c4halo->stop();
    _c4explo->stop();
    stopAll(_c4Wave);
    QMBattleTrajectoryEffect::instance().dispose();
    // The shake is replaced by a new object instead of being stopped, so a reference copied
    // earlier still points to the old one.
    _bangShake = make<QMBattleBangShakeEffect>();
}

// --- On surfaces -------------------------------------------------------------------------------------------------

void QMBattleEffectController::addCutEffect(const Vector3& pos, const Vector3& normal) {
    _cutEffectVec.next()->active(pos, normal, now());
    QMBattle::getInstance()->soundController->playDaggerHitWall(pos);
}

void QMBattleEffectController::addBulletEffect(const Vector3& pos, const Vector3& normal) {
    // The pool hands out its 75 effects in a circle, whether or not they are still active: the
    // 76th hit takes over the mark of the first.
    _shotEffectVec.next()->active(pos, normal, now());
    QMBattle::getInstance()->soundController->playBulletHitWall(pos);
}

void QMBattleEffectController::addPoisonMarsh(const Vector3& pos, const Vector3& nor) {
    _poisonMarshEffect.next()->active(pos.x, pos.y, pos.z, nor.x, nor.y, nor.z, now());
}

void QMBattleEffectController::addBloodstainEffect(const Vector3& pos, const Vector3& dir) {
    // Returns before `next`, so no effect of the pool is used up.
    if (QMGameEngine::s().platform == PlatformConstants::P_morvane) return; // that edition shows no blood
    _bloodstainEffect.next()->active(pos.x, pos.y, pos.z, dir.x, dir.y, dir.z, now());
}

void QMBattleEffectController::addExplosionEffect(int32_t effType, const Vector3& pos, double lifeTime) {
    _explosionEffect.next()->active(effType, pos, now(), lifeTime);
    const QMBattle& battle = *QMBattle::getInstance();
    // The shake depends on the distance to the first-person target, even while the other camera is
    // in use. Without a target or its model the local player's character stands in, so a local
    // player must exist then. An explosion at (300, 400, 0) seen from the origin gives 500.
    Ref<QMBattleCharacter> viewer = battle.cameraController->fpTarget();
    if (!viewer || !viewer->model) viewer = battle.playerController->localPlayer->character();
    _bangShake->active((pos - viewer->model->position()).length());
}

// --- Beams -------------------------------------------------------------------------------------------------------

void QMBattleEffectController::addLaserEffect(const Vector3& emission, const Vector3& direction, double distance) {
    // The other two laser methods end here. The direction is passed on as given, so it has length
    // 1 only if the caller made it so.
    _laserEffect.next()->active(emission, direction, distance, now());
}

void QMBattleEffectController::addLaserEffect1(const Vector3& emission, const Vector3& direction) {
    addLaserEffect(emission, direction, direction.length());
}

void QMBattleEffectController::addLaserEffect2(const Vector3& emission, const Vector3& target) {
    // From (0, 0, 0) to (30, 40, 0) the direction is (30, 40, 0), and `addLaserEffect1` takes its
    // length, 50, as the distance.
    addLaserEffect1(emission, target - emission);
}

void QMBattleEffectController::addBeam(const Ref<Node3D>& attach, uint32_t color) {
    _beamEffect.next()->active(attach, color, now());
}

// --- Trails ------------------------------------------------------------------------------------------------------

static Ref<IGrenadeTraceEffect> start(const Ref<IGrenadeTraceEffect>& trace, const Ref<Node3D>& target,
                                      const Vector3& dir) {
    // Returns the same pooled object that it activates, so the caller can stop it later. Each
    // trail pool has 18 objects: the 19th call for a kind returns the first one again, and an old
    // reference then means the newer trail.
    trace->active(target, dir);
    return trace;
}

Ref<IGrenadeTraceEffect> QMBattleEffectController::addGrenadeTrace(const Ref<Node3D>& target, const Vector3& dir) {
    return start(_grenadeTraceEffect.next(), target, dir);
}

Ref<IGrenadeTraceEffect> QMBattleEffectController::addSpeedUpTrace(const Ref<Node3D>& target, const Vector3& dir) {
    return start(_speedUpTraceEffect.next(), target, dir);
}

Ref<IGrenadeTraceEffect> QMBattleEffectController::addGrenadeRainbowTrace(const Ref<Node3D>& target,
                                                                          const Vector3& dir) {
    return start(_grenadeRainbowTraceEffect.next(), target, dir);
}

// --- The others --------------------------------------------------------------------------------------------------

void QMBattleEffectController::addEvilSkillEffect(const Ref<Node3D>& matchObject3D, const Vector3& attachPosition,
                                                  double timeout) {
    // Takes a timeout but no start time. `update` plays these effects without a time as well and
    // shares the elapsed time through their `Statics`.
    _evilSkillEffect.next()->active(matchObject3D, attachPosition, timeout);
}

// Looks for an idle marker and adds a new one only when all are active. Unlike a pool, this list
// has no fixed size and doesn't take a marker away while it is in use.
Ref<QMBattleC4WaveEffect> QMBattleEffectController::c4Wave() {
    Ref<QMBattleC4WaveEffect> idle;
    for (const Ref<QMBattleC4WaveEffect>& marker : _c4Wave)
        if (!marker->isActive()) idle = marker;
    if (!idle) _c4Wave.push_back(idle = make<QMBattleC4WaveEffect>());
    // The marker counts as idle until the caller starts it. Two calls in a row without a start in
    // between return the same one.
    return idle;
}

} // namespace qm
