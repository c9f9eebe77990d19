#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <array>
#include <vector>

class Node3D;

namespace qm {

class IGrenadeTraceEffect;
class QMBattleBangShakeEffect;
class QMBattleBloodstainEffect;
class QMBattleBulletEffect;
class QMBattleC4ExplosionEffect;
class QMBattleC4Halo;
class QMBattleC4WaveEffect;
class QMBattleEvilOnAbilityEffect;
class QMBattleExplosionEffect;
class QMBattleGrenadeRainbowTraceEffect;
class QMBattleGrenadeTraceEffect;
class QMBattleGunLaserEffect;
class QMBattleKillerBoard;
class QMBattleKillerLightCylinderEffect;
class QMBattlePoisonMarshEffect;
class QMBattleSpeedUpTraceEffect;

/// A fixed number of effects that are shown in turn: when all are in use, the oldest gives way.
template <class T, int32_t Size>
class EffectPool {
public:
    void fill(const auto&... arguments) {
        for (Ref<T>& effect : effects) effect = make<T>(arguments...);
    }
    const Ref<T>& next() {
        if (cursor_ == Size) cursor_ = 0;
        return effects[static_cast<size_t>(cursor_++)];
    }
    std::array<Ref<T>, Size> effects;

private:
    int32_t cursor_ = 0;
};

/// All short-lived visual effects in the battle's scene. Callers start them but never own them. Positions and normals
/// are in world coordinates, normals have length 1.
class QMBattleEffectController : public QMBattleController {
public:
    static constexpr int32_t MAX_SHOT_EFFECT = 75, MAX_CUT_EFFECT = 25, MAX_EXPLOSION_EFFECT = 24,
                             MAX_LASER_EFFECT = 36, MAX_EVIL_SKILL_EFFECT = 18, MAX_BLOODSTAIN_EFFECT = 36,
                             MAX_POISON_MARSH_EFFECT = 12, MAX_NORMAL_GRENADE_TRACE_EFFECT = 18,
                             MAX_NORMAL_SPEEDUP_TRACE_EFFECT = 18, MAX_RAINBOW_GRENADE_TRACE_EFFECT = 18,
                             MAX_KILLER_CYLINDER_EFFECT = 12;

    static QMBattleEffectController& instance();

    void init();
    void update(double deltaTime);
    void dispose(); // stops all effects; the pools stay for later use

    // --- On surfaces ---------------------------------------------------------------------------------------------
    void addCutEffect(const Vector3& pos, const Vector3& normal);
    void addBulletEffect(const Vector3& pos, const Vector3& normal);
    void addPoisonMarsh(const Vector3& pos, const Vector3& nor);
    void addBloodstainEffect(const Vector3& pos, const Vector3& dir);

    void addExplosionEffect(int32_t effType, const Vector3& pos, double lifeTime = 0); // also shakes the view

    // --- Beams, given by direction and length, by a direction as long as the beam, or by the end point -----------
    void addLaserEffect(const Vector3& emission, const Vector3& direction, double distance);
    void addLaserEffect1(const Vector3& emission, const Vector3& direction);
    void addLaserEffect2(const Vector3& emission, const Vector3& target);
    void addBeam(const Ref<Node3D>& attach, uint32_t color); // a column of light over a player

    // --- Trails; the caller only stops them ----------------------------------------------------------------------
    Ref<IGrenadeTraceEffect> addGrenadeTrace(const Ref<Node3D>& target, const Vector3& dir);
    Ref<IGrenadeTraceEffect> addSpeedUpTrace(const Ref<Node3D>& target, const Vector3& dir);
    Ref<IGrenadeTraceEffect> addGrenadeRainbowTrace(const Ref<Node3D>& target, const Vector3& dir);

    void addEvilSkillEffect(const Ref<Node3D>& matchObject3D, const Vector3& attachPosition, double timeout);

    const Ref<QMBattleC4Halo>& c4halo() const { return _c4halo; }
    const Ref<QMBattleC4ExplosionEffect>& c4explo() const { return _c4explo; }
    const Ref<QMBattleBangShakeEffect>& bangShakeEffect() const { return _bangShake; }
    const Ref<QMBattleKillerBoard>& killerBoard() const { return _killerBoard; }
    /// An unused marker for a bomb site, the letter that floats above it. The caller starts it.
    Ref<QMBattleC4WaveEffect> c4Wave();

private:
    void buildPools();

    bool _init = false;
    EffectPool<QMBattleBulletEffect, MAX_SHOT_EFFECT> _shotEffectVec;
    EffectPool<QMBattleBulletEffect, MAX_CUT_EFFECT> _cutEffectVec;
    EffectPool<QMBattleExplosionEffect, MAX_EXPLOSION_EFFECT> _explosionEffect;
    EffectPool<QMBattleGunLaserEffect, MAX_LASER_EFFECT> _laserEffect;
    EffectPool<QMBattleEvilOnAbilityEffect, MAX_EVIL_SKILL_EFFECT> _evilSkillEffect;
    EffectPool<QMBattleBloodstainEffect, MAX_BLOODSTAIN_EFFECT> _bloodstainEffect;
    EffectPool<QMBattlePoisonMarshEffect, MAX_POISON_MARSH_EFFECT> _poisonMarshEffect;
    EffectPool<QMBattleGrenadeTraceEffect, MAX_NORMAL_GRENADE_TRACE_EFFECT> _grenadeTraceEffect;
    EffectPool<QMBattleSpeedUpTraceEffect, MAX_NORMAL_SPEEDUP_TRACE_EFFECT> _speedUpTraceEffect;
    EffectPool<QMBattleGrenadeRainbowTraceEffect, MAX_RAINBOW_GRENADE_TRACE_EFFECT> _grenadeRainbowTraceEffect;
    EffectPool<QMBattleKillerLightCylinderEffect, MAX_KILLER_CYLINDER_EFFECT> _beamEffect;

    Ref<QMBattleC4Halo> _c4halo;
    Ref<QMBattleC4ExplosionEffect> _c4explo;
    Ref<QMBattleBangShakeEffect> _bangShake;
    Ref<QMBattleKillerBoard> _killerBoard;
    std::vector<Ref<QMBattleC4WaveEffect>> _c4Wave;
};

} // namespace qm
