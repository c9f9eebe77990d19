// What the battle server says of players.
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleEvilAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Pve.h"

namespace qm {

static void show(const Ref<UIData>& data) { QMUIDataCollector::instance().addUIData(data); }
static void tip(const char* key) { show(make<VanishTextTipShowData>(key)); }

// --- Weapons -----------------------------------------------------------------------------------------------------

void QMBattlePlayerController::handleChangeWeaponRe(const Ref<BattleChangeWeaponReB>& message) {
    // Only other players are looked up, so a message about the local player's own change has no
    // effect here.
    if (const auto player = getNetPlayerByBid(message->bid)) player->character()->changeWeapon(message->wp);
}

// Replays another player's throw on this client. The message is dropped if the player is unknown,
// has no weapon in hand, or holds one that can't be thrown.
void QMBattlePlayerController::handleFireInTheHoleReB(const Ref<FireInTheHoleReB>& message) {
    const auto player = getNetPlayerByBid(message->bid);
    const Ref<QMBattleWeapon> weapon = player ? player->character()->currentWeapon : nullptr;
    if (!weapon) return;
    if (const auto ability = weapon->getAbilityByName("throw_and_explosion"))
        castTo<QMBattleWeaponThrowExplosionAbility>(ability)->throwAndExplosion(message);
}

void QMBattlePlayerController::handleWeaponAmmoFull(const Ref<WeaponAmmoFull>& message) {
    // Ammunition is refilled for humans only. For any other character type the battle mode isn't
    // told either.
    if (!localPlayer || localPlayer->characterType() != CharacterConstants::TYPE_HUMAN) return;
    localPlayer->restoreAmmo();
    QMBattle::getInstance()->modeController->mode->handleWeaponAmmoFull(message);
}

/// A weapon from a box takes the place of the primary one.
void QMBattlePlayerController::handleWBoxRe(const Ref<WBoxRe>& message) {
    const Ref<QMBattleCharacter> character = localPlayer->character();
    const Ref<QMBattleWeaponController>& weapons = QMBattle::getInstance()->weaponController;
    const Ref<QMBattleWeapon> primary = character->getWeapon(QMBattleCharacter::PACKAGE_SLOT_PRIMARY);
    // With no primary weapon there is nothing to give up, so the box's weapon is simply requested.
    if (!primary) return weapons->pickUpWp(message->id);
    // The primary weapon is taken in hand before discardWp, whose arguments name the box's weapon
    // but not the one to give up.
    character->changeWeapon(primary->vo()->id);
    weapons->discardWp(true, message->id);
}

// --- Health, level, role -----------------------------------------------------------------------------------------

void QMBattlePlayerController::handleCharacterHP(const Ref<CharacterHP>& message) {
    // Serves the local player and the others alike. The message carries the health itself, not a
    // difference, and an unknown battle id is ignored.
    if (const auto character = getCharaterByBid(message->bid)) character->writeHp(message->hp);
}

void QMBattlePlayerController::handleCharacterUpgrade(const Ref<CharacterUpgrade>& message) {
    const auto character = getCharaterByBid(message->bid);
    if (!character) return;
    debugLine("character upgrade: " + toText(message->lv) + "\t" + toText(message->hp) + "\t" + toText(message->mhp));
    // Mind the order of the arguments: maximum health comes before current health, the reverse of
    // the debug line above.
    character->evilAbilityUpgrade(message->lv, message->mhp, message->hp);
    show(make<UpdateLevelData>(message->lv));
}

// Concerns the local player alone, as the message names no player to look up here.
void QMBattlePlayerController::handleCharacterDamageUpgrade(const Ref<CharacterDamageUpgrade>& message) {
    localPlayer->character()->evilAbility->setLevel(message->lv);
    // Each level counts for ten percent: level 3 gives 3 * 10 / 100.0 = 0.3. The divisor must stay
    // a floating-point number, or integer division would turn this into 0.
    show(make<DamagePercentageData>(message->lv * 10 / 100.0));
}

void QMBattlePlayerController::handleEvilHpSync(const Ref<EvilHpSync>& message) {
    // One message covers several characters. Entries for unknown characters, and for those that
    // aren't evil at this moment, are skipped.
    for (const Ref<EvilHp>& one : message->hps.items())
        if (const auto character = getCharaterByBid(one->bid); character && character->isEvil())
            character->evilHpRecover(one->hp);
}

// Carries out a change only if the new type is evil. For other types the character stays as it is
// and only the tip appears.
void QMBattlePlayerController::handleChangeType(const Ref<ChangeType>& message) {
    const auto character = getCharaterByBid(message->bid);
    if (!character) return;
    debugLine("changeType: " + message->toString());
    if (CharacterConstants::isEvil(message->type)) {
        // Finds the entry for the new role and takes over its list of banned abilities. This comes
        // before changeRole, so the list is in place when the role changes. Without a matching
        // entry the earlier list remains.
        for (const Ref<CharacterRole>& role : message->sks.items()) {
            if (role->r != message->id) continue;
            character->banAbilities = role->ss.items();
            break;
        }
        character->changeRole(message->id, message->type, message->hp, message->am);
        // The role id is read from the character after changeRole, not from the message, so this
        // must stay below that call.
        handleChooseRole(character->evilRoleID, message->type);
        QMBattle::getInstance()->modeController->mode->handleChangeType(message);
        show(make<HideCountDownData>());
    }
    show(make<ShowChangeTypeTip>(message->type));
}

// Only queues the choice for the server. The character's role changes when the answer arrives in
// handleChooseRoleRe.
void QMBattlePlayerController::handleChooseRole(int32_t roleId, int32_t type) {
    QMNetDataCollector::instance().addNetData(make<ChooseRoleData>(roleId, type));
}

void QMBattlePlayerController::handleChooseRoleRe(const Ref<ChooseRoleRe>& message) {
    // The last argument is 0 here, where handleChangeType passes the message's `am`.
    if (const auto character = getCharaterByBid(message->bid))
        character->changeRole(message->id, message->type, message->hp, 0);
}

void QMBattlePlayerController::handleUseSkill(const Ref<BattleSkillRe>& message) {
    // Skills of other players are ignored here; only the local player's ability is started, and
    // only if the character has one with this id.
    if (!isLocalPlayerByBid(message->bid)) return;
    if (const auto ability = localPlayer->character()->getAbilityByID(message->sid)) ability->start();
}

// --- Survival: money and score -----------------------------------------------------------------------------------

void QMBattlePlayerController::setGold(BattleId bid, int32_t gold) {
    // `gold` is the new total and replaces the old one, so applying the same message twice does no
    // harm. Only the local player's gold is also shown.
    if (isLocalPlayerByBid(bid)) {
        localPlayer->setPveGold(gold);
        show(make<UpdateMoneyData>(gold));
    } else if (const auto player = getNetPlayerByBid(bid)) {
        player->setPveGold(gold);
    }
}

void QMBattlePlayerController::handleDamageReward(const Ref<DamageReward>& message) {
    setGold(message->bid, message->gold);
}

void QMBattlePlayerController::handlePveSupplyReply(const Ref<PveSupplyRe>& message) {
    // Zero in `suc` means success. With any other value the gold stays as it was.
    if (message->suc == 0) setGold(message->bid, message->gold);
}

// Brings the scores up to date and also passes on the round number, which handlePveRoundOver
// doesn't do.
void QMBattlePlayerController::handlePveMonsterState(const Ref<PveMonsterState>& message) {
    updateScores(message->pb);
    show(make<UpdateSurvivalScoreData>(message->rdNo));
}

void QMBattlePlayerController::handlePveRoundOver(const Ref<PveRoundOver>& message) { updateScores(message->pb); }

// Makes a player's line in the ranking. Weapon id 0 stands for a player who has no character or
// nothing in hand.
static Ref<PveRankData> rankOf(const IQMBattlePlayer& player, int32_t score) {
    const Ref<QMBattleCharacter> character = player.character();
    const Ref<QMBattleWeapon> weapon = character ? character->currentWeapon : nullptr;
    return make<PveRankData>(toInt32(player.bid()), score, weapon ? weapon->vo()->id : 0);
}

// Stores what the message says first, then builds the ranking from the players' records. Everybody
// present gets a line that way, even those whom the message leaves out.
void QMBattlePlayerController::updateScores(const List<Ref<PveScore>>& scores) {
    for (const Ref<PveScore>& one : scores.items()) {
        setGold(one->bId, one->gold);
        if (isLocalPlayerByBid(one->bId)) localPlayer->setPveScore(one->score);
        else if (const auto player = getNetPlayerByBid(one->bId)) player->setPveScore(one->score);
    }
    // The lines come in the order of the players' network addresses, with the local player last.
    // They aren't sorted by score here.
    auto ranks = List<Ref<PveRankData>>::of();
    for (const auto& [xid, player] : netPlayers) ranks.push(rankOf(*player, player->playerRecount()->score));
    ranks.push(rankOf(*localPlayer, localPlayer->playerRecount()->score));
    show(make<PveRankArrayData>(ranks));
}

// --- Survival: boosts --------------------------------------------------------------------------------------------

void QMBattlePlayerController::restoreAllHp(const AttributeSync& message) {
    // Each entry has its own health value, so players can get different amounts from one boost.
    // Entries for unknown players are skipped.
    for (const Ref<PlayerHp>& one : message.pHps.items()) {
        if (isLocalPlayerByBid(one->bid)) localPlayer->restoreHp(one->hp);
        else if (const auto player = getNetPlayerByBid(one->bid)) player->restoreHp(one->hp);
    }
}

void QMBattlePlayerController::restoreAllAmmo() {
    localPlayer->restoreAmmo(); // the other players' clients restore theirs
    tip("shengcun_allammoreset");
}

// `upgrade` points to a method of QMBattlePveAbility, which lets one loop serve every kind of
// boost. With upgradeMoveSpeed, for instance, each player's ability gets the same value and
// duration. Characters without such an ability are left out.
void QMBattlePlayerController::upgradeAll(Upgrade upgrade, int32_t value, int32_t duration) {
    auto each = [&](const IQMBattlePlayer& player) {
        if (const auto character = player.character(); character && character->pveAbility)
            ((*character->pveAbility).*upgrade)(value, duration);
    };
    each(*localPlayer);
    for (const auto& [xid, player] : netPlayers) each(*player);
}

// Splits by who got the boost, since the effects and tips differ for the local player and for
// others. An unknown player's boost is dropped.
void QMBattlePlayerController::handlePveAttrSync(const Ref<AttributeSync>& message) {
    const Ref<IQMBattlePlayer> player = getPlayerByBid(message->bid);
    if (!player) return;
    if (player == localPlayer) attributeOfLocalPlayer(*message);
    else attributeOfOther(*message);
    // Done for whoever got the boost, after its effects have been applied.
    if (const auto character = player->character(); character && character->pveAbility)
        character->pveAbility->levelSync(message);
}

void QMBattlePlayerController::attributeOfLocalPlayer(const AttributeSync& m) {
    using A = AttributeSync;
    using Pve = QMBattlePveAbility;
    Pve& own = *localPlayer->character()->pveAbility;
    // `attrF` selects the kind of boost. For ammunition, firing rate and move speed a second flag
    // tells whether it is for the player alone or for all; if that flag has neither value, nothing
    // happens and no tip appears.
    switch (m.attrF) {
    // The health values are applied whatever `pL` is; it only selects the tip, with 1 for a
    // recovery of one's own.
    case A::HP: restoreAllHp(m); return tip(m.pL == 1 ? "shengcun_hprecover" : "shengcun_allhprecover");
    case A::AMMO:
        if (m.ammoF == A::ALL) return restoreAllAmmo();
        if (m.ammoF != A::SELF) return;
        localPlayer->restoreAmmo();
        return tip("shengcun_ammoreset");
    case A::SHOT_SPEED:
        // The comma keeps boost and tip in one branch, so the tip appears only together with its
        // effect. Splitting them into two statements needs braces.
        if (m.stF == A::SELF) own.upgradeFiringRate(m.stSpdV, m.drt), tip("shengcun_shootboot");
        else if (m.stF == A::ALL) upgradeAll(&Pve::upgradeFiringRate, m.stSpdV, m.drt), tip("shengcun_allshootboot");
        return;
    case A::ATTACK: own.upgradeHarmfulness(m.akV, m.drt); return tip("shengcun_attup");
    case A::RELOAD: own.upgradeReloadRate(m.rlV, m.drt); return tip("shengcun_reloadup");
    case A::MOVE_SPEED:
        if (m.mvF == A::SELF) own.upgradeMoveSpeed(m.mvSpdV, m.drt), tip("shengcun_moveboot");
        else if (m.mvF == A::ALL) upgradeAll(&Pve::upgradeMoveSpeed, m.mvSpdV, m.drt), tip("shengcun_allmoveboot");
        return;
    case A::DOUBLE_GOLD: return tip("shengcun_doublemoney");
    case A::MONSTER_SLOW: return tip("shengcun_monsterslow");
    }
}

/// Applies a boost that another player got: health to the players listed in `m`, ammunition to the local player if the
/// boost is for all. Double gold and slow monsters are the server's work and only show a tip here.
void QMBattlePlayerController::attributeOfOther(const AttributeSync& m) {
    using A = AttributeSync;
    switch (m.attrF) {
    case A::HP:
        restoreAllHp(m);
        // With `pL` at 1 the recovery was for the other player alone: the health is still updated
        // above, but no tip appears.
        if (m.pL > 1) tip("shengcun_allhprecover");
        return;
    case A::AMMO:
        // A refill that isn't for all belongs to the other player, so the local player's
        // ammunition stays untouched.
        if (m.ammoF == A::ALL) restoreAllAmmo();
        return;
    case A::DOUBLE_GOLD: return tip("shengcun_doublemoney");
    case A::MONSTER_SLOW: return tip("shengcun_monsterslow");
    }
}

} // namespace qm
