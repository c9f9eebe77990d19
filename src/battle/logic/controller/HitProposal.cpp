/*
 * Turns what a shot has met into hit records with damage. add() walks the records of one shot in
 * order and weakens it with each thing it passes; damageToCharacter() and damageToMonster() supply
 * the damage. The hits gather in two batches, one for the local NPCs of a challenge and one for
 * everything else, and send() delivers both. It doesn't empty them, so it belongs at the end,
 * after the last add().
 */
#include "battle/logic/controller/HitProposal.h"

#include "battle/logic/battle/QMRobotBattle.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleRobotController.h"
#include "battle/logic/model/ability/characterAbility/QMBattleEvilAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponShootCalculator.h"
#include "battle/logic/model/weapon/calculator/SelfHit.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Node3D.h"
#include "platform/services/Random.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

// `weapon` is read through `character`, so `character` must be declared first in the class.
// `weapon` stays null if the shooter holds none.
HitProposal::HitProposal(QMBattleLocalPlayer& shooter)
    : character(shooter.character()),
      weapon(character->currentWeapon ? character->currentWeapon->vo() : nullptr),
      player_(shooter),
      time_(shooter.getCurrentSC()->deltaTime),
      normal_(make<BulletHit>()),
      npc_(make<BulletHit>()) {
    normal_->fID = npc_->fID = toInt32(shooter.bid());
}
HitProposal::~HitProposal() = default;

// --- For the damage ----------------------------------------------------------------------------------------------

HitProposal::Damage& HitProposal::Damage::operator*=(double factor) {
    // Made whole after every factor, so the steps don't add up to one multiplication: 5 halved and
    // then doubled doesn't come back to 5.
    value = toInt32(value * factor);
    return *this;
}
// Varies the damage evenly by up to `domain` either way. With a domain of 0.1, a random number of
// 0.75 gives the factor 1.05.
void HitProposal::Damage::spread(double domain) { *this *= 1 + (2 * Random::random() - 1) * domain; }

double HitProposal::PartBonus::of(const HitWhat& hit) const {
    // Whatever is neither head nor upper body counts as leg; hitOn() names the place by the same
    // rule.
    return hit.hitWhere == HitWhat::HEAD ? head : hit.hitWhere == HitWhat::UPPER_BODY ? body : leg;
}

double HitProposal::distanceTo(const HitWhat& what) const {
    return (what.hitPos - character->model->position()).length();
}
// A promotion of 15 gives the factor 1.15.
double HitProposal::promotion() const { return 1 + toInt32(character->damagePromotion) / 100.0; }
double HitProposal::evilHarm() const { return character->evilAbility ? character->evilAbility->harmfulness() : 1; }
double HitProposal::pveHarm() const { return character->pveAbility ? character->pveAbility->getHarmfulness() : 1; }

// --- The way of a shot -------------------------------------------------------------------------------------------

void HitProposal::add(const HitRecords& shot) {
    // `loss` is the share of its force that the shot has lost so far. With a `lossRate` of 0.4 the
    // first three targets are met at 0, 0.4 and 0.8; then the sum is 1.2 and a fourth isn't
    // reached.
    double loss = 0;
    for (size_t i = 0; i < shot.size() && loss < 1; ++i) {
        const HitWhat& what = *shot[i];
        if (what.type == HitWhat::GROUND) {
            // The callback is optional. It also hears of the ground that stops the shot.
            if (onGround) onGround(what);
            // Ground that can't be penetrated adds a full 1, which ends the loop.
            loss += QMBattleWeaponShootCalculator::isPenetrable(what.name) ? lossRate : 1;
        } else if (what.type == HitWhat::CHARACTER ? hitCharacter(what, loss) : hitMonster(what, loss)) {
            loss += lossRate;
        }
    }
}

// Fills in what both kinds of target share. The callers add the target's time `hiTt`, and
// hitCharacter() also the kill streak and the remaining hp.
Ref<HitOne> HitProposal::hitOn(const HitWhat& what, const char* kind, int32_t target, double loss,
                               int32_t damage) const {
    auto one = make<HitOne>();
    one->id = target;
    one->hiT = kind;
    one->hiW = what.hitWhere == HitWhat::HEAD ? "head" : what.hitWhere == HitWhat::UPPER_BODY ? "body" : "leg";
    one->hiP = what.hitPos;
    one->hiPln = what.hitPlane;
    one->sj = loss;
    one->wID = weapon ? toText(weapon->id) : "0";
    one->dmgHp = damage;
    one->hiTf = time_;
    return one;
}

/// False for targets that are dead or unknown: these don't weaken the shot.
bool HitProposal::hitCharacter(const HitWhat& what, double loss) {
    const QMBattle& battle = *QMBattle::getInstance();
    const Ref<QMBattleNetPlayer> player = battle.playerController->getNetPlayerByXid(what.name);
    const Ref<QMBattleCharacter> target = player ? player->character() : nullptr;
    if (!target || target->hp <= 0) return false;
    const int32_t damage = damageToCharacter(what, *target, loss);
    // Too little damage makes no record, but the shot has still passed through a living target and
    // loses force.
    if (damage < 1) return true;

    const int32_t bid = toInt32(player->bid());
    const Ref<HitOne> hit = hitOn(what, HitWhat::CHARACTER, bid, loss, damage);
    hit->ls = player_.successiveKill();
    hit->hiTt = player->getCurrentSC()->deltaTime;
    const bool own = QMBattle::battleType() == QMBattle::BATTLE_CHALLENGE && battle.localNpcController &&
                     battle.localNpcController->isLocalNpc(bid);
    // Left unset for local NPCs. The value isn't limited at zero: 30 hp and 45 damage give -15.
    if (!own) hit->hp = target->hp - damage;
    (own ? npc_ : normal_)->hPR.push(hit);
    return true;
}

bool HitProposal::hitMonster(const HitWhat& what, double loss) {
    const Ref<QMBattleMonsterController>& monsters = QMBattle::getInstance()->monsterController;
    const Ref<QMBattleMonster> monster = monsters ? monsters->getMonster(what.name) : nullptr;
    if (!monster || monster->hp() <= 0) return false;
    // Set even if the damage turns out to be below 1 and no hit is recorded.
    monster->character()->isBeingAttacked = true;
    if (const int32_t damage = damageToMonster(what, loss); damage >= 1) {
        const Ref<HitOne> hit = hitOn(what, HitWhat::MONSTER, monster->bid, loss, damage);
        // Without an `msu` the shooter's time stands in for the monster's.
        hit->hiTt = monster->msu ? monster->msu->deltaTime : time_;
        normal_->hPR.push(hit);
    }
    return true;
}

// --- On its way --------------------------------------------------------------------------------------------------

void HitProposal::send() {
    const int32_t battle = QMBattle::battleType();
    // In training these hits go nowhere, and in a robot battle the robot controller takes them
    // instead of sendHit().
    if (!normal_->hPR.empty() && battle != QMBattle::BATTLE_TRAIN) {
        if (battle == QMBattle::BATTLE_ROBOT)
            QMRobotBattle::getInstance()->robotController->handleSetHitPropose(normal_);
        else sendHit(*normal_);
    }
    // Hits on local NPCs aren't sent: the player controller handles them directly. The sight
    // record is added once, however many were hit.
    if (!npc_->hPR.empty()) {
        QMUIDataCollector::instance().addUIData(make<WeaponSightHitColorData>());
        QMBattle::getInstance()->playerController->handleBulletHit(npc_);
    }
}

} // namespace qm
