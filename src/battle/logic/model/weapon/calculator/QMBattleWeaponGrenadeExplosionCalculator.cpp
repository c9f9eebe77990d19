/*
 * Carries out a grenade's explosion: effect, bang and damage. explosionDamage hands the ability's
 * damage curve to harm, which sets the order: robots first, then NPCs and monsters if the local
 * player threw the grenade, and the local player last. The distance between target and explosion
 * gives the loss, and a loss below 1 makes no hit. Hits are built on selfHit and then take one of
 * three ways: sendHit passes them on for the network, handleBulletHit takes those on NPCs, and
 * confirm settles those of robot battles on the spot.
 */
#include "battle/logic/model/weapon/calculator/QMBattleWeaponGrenadeExplosionCalculator.h"

#include "battle/logic/battle/QMRobotBattle.h"
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleRobotController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalNPCPlayer.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/calculator/SelfHit.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMRegularGrenadeSound.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "battle/logic/util/GeometryUtil.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Node3D.h"

namespace qm {

/// Applies a hit at once, in battles without a server.
static void confirm(const Ref<BulletHit>& hit, const QMBattleCharacter& target) {
    // The remaining hp isn't cut off at zero: a target with 30 hp that loses 45 gets -15.
    HitOne& one = *hit->hPR.at(0);
    one.hp = target.hp - one.dmgHp;
    QMRobotBattle::getInstance()->robotController->handleSetHitPropose(hit);
}

/// Creates a hit on an NPC or a monster, which has no client of its own to report it.
static Ref<BulletHit> blastOn(const char* kind, int32_t target,
                              const QMBattleWeaponExplosionCalculator::Ability& ability, int32_t damage,
                              const Vector3& place) {
    // selfHit fills in the local player as the target, so id, kind and position have to be
    // replaced here. It also reads the local player, who must therefore exist even though someone
    // else is hit.
    const Ref<BulletHit> hit = selfHit(ability->weapon()->holdByBid(), toText(ability->weapon()->vo()->id), damage);
    HitOne& one = *hit->hPR.at(0);
    one.id = target;
    one.hiT = kind;
    one.hiP = place;
    return hit;
}

// The cast isn't checked at run time, so this calculator may only be given abilities whose vo is a
// ThrowAbilityVO.
const ThrowAbilityVO& QMBattleWeaponGrenadeExplosionCalculator::row(const Ability& ability) {
    return static_cast<const ThrowAbilityVO&>(*ability->vo);
}

void QMBattleWeaponGrenadeExplosionCalculator::explosionEffect(const Ability& ability, const Vector3& point) {
    QMBattle::getInstance()->effectController->addExplosionEffect(row(ability).effectType, point);
}

void QMBattleWeaponGrenadeExplosionCalculator::explosionSound(const Ability& ability, const Vector3& point) {
    // Without a sound of this type the explosion stays silent.
    if (const auto sound = ability->weapon()->soundAs<QMRegularGrenadeSound>()) sound->playBang(point);
}

void QMBattleWeaponGrenadeExplosionCalculator::explosionDamage(const Ability& ability, const Vector3& point) {
    // The lambda holds a reference to `ability`. That works because harm and its helpers call it
    // before they return and don't store it.
    harm(ability, point, [&](double distance) { return row(ability).damageAt(distance); });
}

void QMBattleWeaponGrenadeExplosionCalculator::harm(const Ability& ability, const Vector3& point,
                                                    const DamageByDistance& damage) {
    const QMBattle& battle = *QMBattle::getInstance();
    const Ref<QMBattlePlayerController>& players = battle.playerController;
    // The code below, harmRobots and selfHit all use the local player without another check.
    if (!players || !players->localPlayer) return;
    const bool robots = QMBattle::battleType() == QMBattle::BATTLE_ROBOT;
    // While a training record is current, it receives the point and harmRobots isn't called, even
    // in a robot battle. harmRobots takes no `damage` because it reads the ability's own row.
    if (const Ref<QMTrainRecord>& record = QMTrainRecord::current()) record->setExplosionPosition(point);
    else if (robots) harmRobots(ability, point);

    const Ref<QMBattleLocalPlayer>& player = players->localPlayer;
    const int32_t thrower = ability->weapon()->holdByBid();
    // Only the thrower's client goes in here. Otherwise several clients would report the same
    // explosion for one monster or NPC.
    if (thrower == toInt32(player->bid())) {
        harmNpcs(ability, point, damage);
        harmMonsters(ability, point, damage);
    }
    // From here on only the local player's own damage is at stake, so this return has to stay
    // below the calls for the other targets.
    if (battle.modeController->mode->isPartnership(player, players->getPlayerByBid(thrower))) return;
    // Points from the player to the explosion. Its length sets the damage, and the vector itself
    // goes into the hit. With the player at (100, 0, 0) and the explosion at (400, 400, 0), it is
    // (300, 400, 0) and the distance is 500.
    const Vector3 offset = point - player->localCharacter()->model->position();
    const int32_t loss = damage(offset.length());
    if (loss < 1) return;
    const Ref<BulletHit> hit = selfHit(thrower, toText(ability->weapon()->vo()->id), loss, offset);
    // A robot battle settles the hit here, provided that the player is alive and not invincible.
    // In training neither line applies, so the hit has no effect. In all other battles it is sent.
    if (robots && player->localCharacter()->hp > 0 && !player->isInvincible()) confirm(hit, *player->localCharacter());
    if (!robots && QMBattle::battleType() != QMBattle::BATTLE_TRAIN) sendHit(*hit);
}

void QMBattleWeaponGrenadeExplosionCalculator::harmNpcs(const Ability& ability, const Vector3& point,
                                                        const DamageByDistance& damage) {
    const QMBattle& battle = *QMBattle::getInstance();
    if (!battle.localNpcController) return;
    const auto npcs = battle.localNpcController->localNpcs; // a copy, because hits may change the list
    for (const auto& [bid, npc] : npcs) {
        // The character is tested before its hp and model are read. Dead NPCs are left out so that
        // they aren't hit again.
        if (!npc || npc->isTeammate() || !npc->character() || npc->character()->hp <= 0) continue;
        const Vector3 place = npc->character()->model->position();
        const int32_t loss = damage(GeometryUtil::distance(place, point));
        if (loss < 1) continue;
        const Ref<BulletHit> hit = blastOn("cha", toInt32(npc->bid()), ability, loss, place);
        hit->hPR.at(0)->ls = battle.playerController->localPlayer->successiveKill();
        // The player controller handles hits on NPCs on this client; they don't go through sendHit
        // here.
        battle.playerController->handleBulletHit(hit);
    }
}

void QMBattleWeaponGrenadeExplosionCalculator::harmMonsters(const Ability& ability, const Vector3& point,
                                                            const DamageByDistance& damage) {
    const Ref<QMBattleMonsterController>& monsters = QMBattle::getInstance()->monsterController;
    if (!monsters) return;
    // This loop runs over the controller's own list, not over a copy as in harmNpcs, so nothing
    // called in it may add or remove monsters.
    for (const auto& [bid, monster] : monsters->Monsters) {
        if (!monster || monster->hp() <= 0 || !monster->character() || !monster->character()->model) continue;
        const Vector3 place = monster->character()->model->position();
        if (const int32_t loss = damage(GeometryUtil::distance(place, point)); loss >= 1)
            sendHit(*blastOn("mon", bid, ability, loss, place));
    }
}

void QMBattleWeaponGrenadeExplosionCalculator::harmRobots(const Ability& ability, const Vector3& point) {
    const QMBattlePlayerController& players = *QMBattle::getInstance()->playerController;
    const auto netPlayers = players.netPlayers; // a copy, because hits may change the list
    for (const auto& [address, robot] : netPlayers) {
        const Ref<QMBattleCharacter> character = robot->character();
        // The character is tested before its hp, and this also covers harmRobot and confirm, which
        // use it unchecked.
        if (robot->team() == players.localPlayer->team() || robot->isInvincible() || !character || character->hp <= 0)
            continue;
        harmRobot(ability, robot, row(ability).damageAt(GeometryUtil::distance(character->model->position(), point)));
    }
}

void QMBattleWeaponGrenadeExplosionCalculator::harmRobot(const Ability& ability, const Ref<QMBattleNetPlayer>& robot,
                                                         int32_t damage) {
    // harmRobots passes on the loss for any distance, so robots out of reach are sorted out here.
    if (damage < 1) return;
    const Ref<BulletHit> hit = selfHit(ability->weapon()->holdByBid(), toText(ability->weapon()->vo()->id), damage);
    HitOne& one = *hit->hPR.at(0);
    one.id = toInt32(robot->bid());
    one.ls = QMBattle::getInstance()->playerController->localPlayer->successiveKill();
    confirm(hit, *robot->character());
}

} // namespace qm
