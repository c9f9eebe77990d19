/*
 * Adds a timed pull to a grenade's explosion, for a local player of the one type that it affects.
 * explosionEffect starts a timer whose ticks call pull, which updates the force on the player and
 * counts the time. explosionCalculate schedules the end, where stopPull ends the force and the
 * damage follows from the counted time. Both share `_pullTimer` and `_pullTime`, so one calculator
 * can follow only one pull at a time.
 */
#include "battle/logic/model/weapon/calculator/QMBattleWeaponElectricGrenadeExplosionCalculator.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "constants/BattleConstants.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "platform/loop/Timer.h"
#include "platform/scene/Node3D.h"

namespace qm {

namespace {
/// The local player if he is one of the first infected players, otherwise null: the grenade pulls only these players.
Ref<QMBattleLocalPlayer> pulledPlayer() {
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    const bool mother =
        players && players->localPlayer && players->localPlayer->characterType() == CharacterConstants::TYPE_EVIL;
    return mother ? players->localPlayer : Ref<QMBattleLocalPlayer>();
}
} // namespace

void QMBattleWeaponElectricGrenadeExplosionCalculator::explosionCalculate(const Ability& ability,
                                                                          const Vector3& point) {
    QMBattleWeaponGrenadeExplosionCalculator::explosionCalculate(ability, point);
    if (!pulledPlayer()) return;
    // The function keeps a reference to the grenade, because nothing else does after the explosion.
    EventLoop::current().after(
        row(ability).forceTime * 1000, guarded(this, [this, ability, point, grenade = ability->weapon()] {
            // Stops the ticks before the damage is worked out. stopPull leaves `_pullTime` alone,
            // because the next line needs it.
            stopPull();
            // The distance is ignored. Each tick adds 200 ms and so counts twice: 15 ticks make
            // 3000 ms, or 30 times `forceDamage`.
            harm(ability, point, [&](double) { return row(ability).forceDamage * (_pullTime / 100); });
        }));
}

void QMBattleWeaponElectricGrenadeExplosionCalculator::explosionEffect(const Ability& ability, const Vector3& point) {
    QMBattle::getInstance()->effectController->addExplosionEffect(row(ability).effectType, point,
                                                                  row(ability).forceTime);
    if (!pulledPlayer()) return;
    // Without this reset, the time of an earlier explosion would add to the damage.
    _pullTime = 0;
    _pullTimer = make<Timer>(PULL_INTERVAL);
    _pullTimer->addEventListener(Timer::TIMER, guarded(this, [this, ability, point] { pull(ability, point); }));
    _pullTimer->start();
}

void QMBattleWeaponElectricGrenadeExplosionCalculator::pull(const Ability& ability, const Vector3& point) {
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    if (!players || !players->localPlayer) return stopPull();
    // Counts before the range check, so time spent out of range raises the damage too.
    _pullTime += PULL_INTERVAL;
    const Vector3 way = point - players->localPlayer->localCharacter()->model->position();
    const Vector3 direction = way.normalised();
    // The force is renewed at each tick, since the direction changes as the player moves. Leaving
    // the range ends it, and coming back starts it again.
    if (way.length() < row(ability).forceRange)
        players->localPlayer->pullByForce(&direction, point, row(ability).forceSpeed);
    else if (way.length() > row(ability).forceRange) players->localPlayer->pullByForce(nullptr);
}

void QMBattleWeaponElectricGrenadeExplosionCalculator::stopPull() {
    if (_pullTimer) _pullTimer->stop();
    _pullTimer = nullptr;
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    // A null direction ends the force, which would otherwise outlast the timer.
    if (players && players->localPlayer) players->localPlayer->pullByForce(nullptr);
}

} // namespace qm
