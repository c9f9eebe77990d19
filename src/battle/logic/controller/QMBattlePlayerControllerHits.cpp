// Proposes the hits of the local player's shots, and applies confirmed hits to their targets.
#include "battle/logic/controller/HitProposal.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/IDamageAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

using HitWhat = QMBattleWeaponHitWhatContent;

// --- Proposals ---------------------------------------------------------------------------------------------------

static int32_t damageToCharacter(const HitProposal& proposal, const HitWhat& what, const QMBattleCharacter& target,
                                 const IDamageAbility& ability, double loss) {
    // Works out one hit on a player. The steps depend on their order: distance loss and body part
    // come first, as a floating-point number, then the conversion to an integer, then the spread,
    // and only then the factors of shooter and target.
    const HitProposal::PartBonus bonus{ability.headShotBonus(), ability.upBodyShotBonus(), ability.lowBodyShotBonus()};
    // Damage falls off linearly with distance: with damage 50 and attenuation 0.01, a hit 1000
    // units away starts from 50 - 10 = 40. A `loss` of 0.25 then leaves three quarters of that.
    const double base = ability.damage() - ability.attenuation() * proposal.distanceTo(what);
    HitProposal::Damage damage{toInt32(base * bonus.of(what) * (1 - loss))};
    damage.spread(ability.attackingDomain());
    damage *= proposal.promotion();
    damage *= target.damageProtection;
    if (target.isEvil()) {
        // A weapon without a bonus against evil characters has NaN here. It must be skipped, as a
        // NaN factor would spoil the whole product. A value of 0.5 raises the damage by half.
        if (proposal.weapon && !std::isnan(proposal.weapon->evilPromotion))
            damage *= 1 + proposal.weapon->evilPromotion;
        damage *= proposal.evilHarm();
    }
    return damage.value;
}

/// The damage is that of the weapon in hand, whichever attack has hit: a stab with a rifle's bayonet counts as a shot.
static int32_t damageToMonster(const HitProposal& proposal, const HitWhat& what, double loss) {
    // Without a weapon in hand, or without its coefficients for the parts of the body, a monster
    // takes no damage.
    if (!proposal.weapon || !proposal.weapon->weaponCoefficients) return 0;
    const WeaponVO& weapon = *proposal.weapon;
    const WeaponCoefficientVO& parts = *weapon.weaponCoefficients;
    const HitProposal::PartBonus bonus{parts.headShotBonus, parts.upBodyShotBonus, parts.lowBodyShotBonus};
    const double share = bonus.of(what) * (1 - loss);
    HitProposal::Damage damage;
    // Distance and spread count for shooting weapons only; a melee weapon does `meleeChop`, scaled
    // by body part and loss.
    if (WeaponVO::isMeleeWeapon(weapon.id)) {
        damage.value = toInt32(weapon.meleeChop * share);
    } else if (WeaponVO::isShootingWeapon(weapon.id)) {
        damage.value = toInt32((weapon.harmfulness - weapon.attenuation * proposal.distanceTo(what)) * share);
        damage.spread(weapon.attackingDomain);
    }
    damage *= proposal.promotion();
    // Monsters take both factors at once, while damageToCharacter uses evilHarm() for evil targets
    // alone and never uses pveHarm().
    damage *= proposal.pveHarm() * proposal.evilHarm();
    return damage.value;
}

// Builds one proposal for all the hits of a shot and sends it. No health changes here: the targets
// are hit when the confirmed result reaches handleBulletHit.
void QMBattlePlayerController::setupHitPropose(const HitWhats& hitWhats, IDamageAbility& ability) {
    HitProposal proposal(*localPlayer);
    proposal.lossRate = ability.lossRate();
    // Both callbacks hold references to `proposal` and `ability`, which live only as long as this
    // call, so they must not be kept beyond it.
    proposal.damageToCharacter = [&](const HitWhat& what, const QMBattleCharacter& target, double loss) {
        return damageToCharacter(proposal, what, target, ability, loss);
    };
    proposal.damageToMonster = [&](const HitWhat& what, double loss) { return damageToMonster(proposal, what, loss); };
    proposal.add(hitWhats);
    proposal.send();
}

// --- Confirmed hits ----------------------------------------------------------------------------------------------

/// How far the work on a hit has come, for reports of errors.
static void stage(int32_t number) {
    // The text is overwritten at each stage, so after an error it names the last stage reached:
    // stage(12) leaves a text ending in "PlayerController12", stage(0) one without a number.
    std::string& step = QMBattle::s().EnterFrameStackInfo;
    step = "QMBattleMessageDispatcher.BulletHit.PlayerController";
    if (number > 0) step += std::to_string(number);
}

// Resolves the shooter once, then hands each hit to the players or the monsters by its kind. Hits
// of another kind are passed over.
void QMBattlePlayerController::handleBulletHit(const Ref<BulletHit>& result) {
    stage(0);
    const bool byLocal = isLocalPlayerByBid(result->fID);
    const std::string shooter = byLocal ? localPlayer->xid() : getP2pIDFromBroadcastID(result->fID);
    // A remote shooter without a network address isn't known in this battle, so the whole result
    // is dropped.
    if (!byLocal && shooter.empty()) return;
    stage(1);
    for (const Ref<HitOne>& hit : result->hPR.items()) {
        stage(2);
        if (hit->hiT == HitWhat::CHARACTER) {
            applyHit(hit, result->fID, shooter);
        } else if (hit->hiT == HitWhat::MONSTER) {
            stage(12);
            if (const auto& monsters = QMBattle::getInstance()->monsterController) monsters->handleHitOne(hit, shooter);
        }
    }
    stage(13);
}

// Adds the line about the kill to the display and raises the counts in both players' records.
// `hit` supplies the weapon id for that line.
static void announceKill(const IQMBattlePlayer& killer, const IQMBattlePlayer& dead, const HitOne& hit) {
    QMUIDataCollector::instance().addUIData(
        make<AppendKillTextData>(killer.name(), killer.team(), dead.name(), dead.team(), hit.wID, "", hit.ls));
    ++killer.playerRecount()->totalKillCnt;
    ++dead.playerRecount()->totalDeadCnt;
}

// Feedback for the local player's own hits. The sight changes for a hit on any other player, but
// the damage is shown as a number only over evil characters that have a model.
static void showOwnHit(const QMBattleCharacter& target, const HitOne& hit) {
    constexpr double above = 200;
    QMUIDataCollector::instance().addUIData(make<WeaponSightHitColorData>());
    if (!target.isEvil() || !target.model) return;
    const Vector3 place = target.model->position();
    QMUIDataCollector::instance().addUIData(make<ShowDamageData>(hit.dmgHp, place.x, place.y, place.z + above));
}

// Lets the target take the hit first, then announces a kill, then marks the target as attacked.
void QMBattlePlayerController::applyHit(const Ref<HitOne>& hit, BattleId shooterBid, const std::string& shooterXid) {
    constexpr int32_t killToAnnounce = 2;
    const Ref<IQMBattlePlayer> shooter = getPlayerByBid(shooterBid);
    // `other` stays null when the local player is the target. After the check below, a null
    // `other` therefore means the local player and not an unknown one.
    const Ref<QMBattleNetPlayer> other = isLocalPlayerByBid(hit->id) ? nullptr : getNetPlayerByBid(hit->id);
    if (!shooter || (!other && !isLocalPlayerByBid(hit->id))) return;
    stage(3);
    if (other) other->hitByPlayer(hit, shooterXid);
    else localPlayer->hitByPlayer(hit, shooterXid);
    stage(6);
    if (hit->s == killToAnnounce)
        announceKill(*shooter, other ? static_cast<const IQMBattlePlayer&>(*other) : *localPlayer, *hit);
    stage(8);
    const Ref<QMBattleCharacter> target = other ? other->character() : nullptr;
    // Ends here for the local player too: the attacked state and the shooter's feedback concern
    // the other players' characters only.
    if (!target) return;
    target->isBeingAttacked = true;
    target->setState(QMBattleCharacter::STATE_ATTACKED);
    stage(10);
    if (shooter == localPlayer) showOwnHit(*target, *hit);
}

} // namespace qm
