/*
 * Puts a sign above other players who become mothers, makes nearly dead infected blink and sets
 * how the local player may move. A role change creates a sign; rebirth, death, quitting or a
 * change to another kind removes it. In between, each step updates it and lifts it clear of the
 * other marks. The signs are kept in one map by battle id, so a player has one at most. The
 * handlers for players run the inherited version first and then adjust signs or movement, whereas
 * the two for supplies replace it.
 */
#include "battle/logic/mode/QMBattleBianyiMode.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMoveAbility.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/effect/QMBattleKillerBoard.h"
#include "battle/logic/model/effect/QMBattleNameplate.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "platform/scene/effects/Sprite3D.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"

namespace qm {

static constexpr double SIGN = 96; // size in pixels of the sign above a mother (a special kind of infected)

static QMBattlePlayerController& players() { return *QMBattle::getInstance()->playerController; }

QMBattleBianyiMode::QMBattleBianyiMode() = default;
QMBattleBianyiMode::~QMBattleBianyiMode() = default;

// The infected blink while their health is above 0 and at most a twentieth of the maximum: with a
// maximum of 2000, from 100 downwards. The dead are left out.
void QMBattleBianyiMode::update(double deltaTime) {
    constexpr double almostDead = 0.05;
    QMBattleEvilMode::update(deltaTime);
    for (const auto& [bid, plate] : _motherNameplates) plate->update(deltaTime);
    for (const auto& [xid, player] : players().netPlayers) {
        const Ref<QMBattleCharacter> character = player->character();
        // The player list and the sign map have different keys, so the sign is looked up by bid(),
        // while xid is what heightTaken needs.
        if (const auto found = _motherNameplates.find(player->bid()); character && found != _motherNameplates.end())
            found->second->setOriginY(1 + heightTaken(xid, *character) / SIGN);
        if (character && character->isEvil() && character->hp > 0 && character->hp <= almostDead * character->maxHp)
            character->startFlash();
    }
}

void QMBattleBianyiMode::dispose() {
    // The map is emptied before the first sign is disposed of, so a second call finds nothing to
    // dispose of again.
    for (const auto& [bid, plate] : std::exchange(_motherNameplates, {})) plate->dispose();
    QMBattleEvilMode::dispose();
}

// --- Mothers -----------------------------------------------------------------------------------------------------

/// Height in pixels of the other signs above a mother: her name, which comrades see, and the mark that she bears if she
/// killed the local player.
double QMBattleBianyiMode::heightTaken(const std::string& xid, const QMBattleCharacter& character) {
    const QMBattle& battle = *QMBattle::getInstance();
    const bool isNamed = battle.world->containsObject(character.nameBoard);
    // The caller divides these pixels by SIGN, as the origin is counted in heights of the sign.
    // With name and mark, 84 / 96 = 0.875 moves the origin from 1 to 1.875.
    if (battle.effectController->killerBoard()->isOver(xid)) return isNamed ? 84 : 20;
    return isNamed ? 50 : 0;
}

void QMBattleBianyiMode::addMotherNameplate(const Ref<QMBattleCharacter>& character) {
    // An older sign must go first, because overwriting its map entry would drop it without
    // dispose(). Unlike the removal, the rest of this method needs a character that isn't null.
    destoryMotherNameplate(character);
    auto plate = make<QMBattleNameplate>();
    plate->spriteWidth = plate->spriteHeight = SIGN;
    plate->offset.z = 200;
    plate->attachObject = character->model;
    plate->init();
    plate->setMaterial("evil_mother");
    plate->setOriginY(1);
    plate->setAlwayOnTop(true);
    plate->setPerspectiveScale(false);
    plate->update(0);
    _motherNameplates[character->belongTo()->bid()] = plate;
}

void QMBattleBianyiMode::destoryMotherNameplate(const Ref<QMBattleCharacter>& character) {
    // Null and players without a sign are both accepted, so callers needn't check whether there is
    // anything to remove.
    if (!character) return;
    const auto found = _motherNameplates.find(character->belongTo()->bid());
    if (found == _motherNameplates.end()) return;
    found->second->dispose();
    _motherNameplates.erase(found);
}

void QMBattleBianyiMode::handleDeath(const Ref<QMBattleCharacter>& character) {
    QMBattleEvilMode::handleDeath(character);
    destoryMotherNameplate(character);
}
void QMBattleBianyiMode::handlePlayerQuit(const Ref<QMBattleCharacter>& character) {
    QMBattleEvilMode::handlePlayerQuit(character);
    destoryMotherNameplate(character);
}

// --- Changes of who somebody is ----------------------------------------------------------------------------------

void QMBattleBianyiMode::applyMovementRule() {
    // Worked out afresh after events about any player, not just the local one. That does no harm,
    // since the same state gives the same values.
    const Ref<QMBattleLocalCharacter>& local = players().localPlayer->localCharacter();
    const auto move = local->getAbilityByName("move").as<QMBattleCharacterMoveAbility>();
    if (!move) return;
    move->canClimb = !local->isEvil();
    move->takeFallDamage = false;
}

void QMBattleBianyiMode::handleReborn(const Ref<PlayerReborn>& reb) {
    QMBattleEvilMode::handleReborn(reb);
    applyMovementRule();
    destoryMotherNameplate(players().getCharaterByBid(reb->bid));
}

void QMBattleBianyiMode::handleChangeType(const Ref<ChangeType>& chg) {
    QMBattleEvilMode::handleChangeType(chg);
    applyMovementRule();
}

void QMBattleBianyiMode::handleChangeRole(int32_t bid, int32_t roleId, int32_t type, int32_t hp, int32_t armor) {
    constexpr int32_t mother = 3;
    QMBattleEvilMode::handleChangeRole(bid, roleId, type, hp, armor);
    const Ref<QMBattleCharacter> character = players().getCharaterByBid(bid);
    // A net player who gets type 3 receives a sign, and any other type takes it away again. The
    // local player gets none above himself.
    if (type != mother) destoryMotherNameplate(character);
    else if (character && !players().isLocalPlayer(character)) addMotherNameplate(character);
    applyMovementRule();
}

// --- Supplies ----------------------------------------------------------------------------------------------------

void QMBattleBianyiMode::handleBoxSync(const Ref<BattleBoxSync>& bs) {
    tellOfBoxes(*bs, "shenghua_bianyi_human_tishi");
}
void QMBattleBianyiMode::handleWeaponAmmoFull(const Ref<WeaponAmmoFull>&) {
    QMUIDataCollector::show<VanishTextTipShowData>("shenghua_bianyi_human_tish3");
}

} // namespace qm
