// Handles the server's changes of the bomb's state, with their effects, sounds and messages.
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/effect/QMBattleC4ExplosionEffect.h"
#include "battle/logic/model/effect/QMBattleC4Halo.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/calculator/SelfHit.h"
#include "battle/logic/model/weapon/local/QMBattleLocalBombWeapon.h"
#include "battle/logic/model/weapon/net/QMBattleNetBombWeapon.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleMessageRadioSound.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMC4Sound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/core/Errors.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/BattleObjects.h"

namespace qm {

namespace {
const Ref<QMBattlePlayerController>& players() { return QMBattle::getInstance()->playerController; }
QMBattleLocalCharacter& localCharacter() { return *players()->localPlayer->localCharacter(); }
QMBattleEffectController& effects() { return *QMBattle::getInstance()->effectController; }
QMBattleMessageRadioSound& radio() { return *QMBattle::getInstance()->soundController->btlMsgRadio; }
} // namespace

// Looks for a row that allows the change, then tries the two general cases. The same target can
// lead to different handlers: `STATE_PLANTED` means planting when it comes from 0 or 1, but an
// abandoned defusing when it comes from 4. A change from 2 to 3 matches nothing and throws.
QMBattleBomb::Change QMBattleBomb::findChange(int32_t current, int32_t target) {
    struct Row {
        std::string_view from; // digits of the states that allow the change; 0: state unknown, as after joining
        int32_t to;
        Change change;
    };
    static constexpr Row ROWS[] = {
        {"123456", STATE_INVALID, &QMBattleBomb::quitGame},
        {"01", STATE_DISCARDED, &QMBattleBomb::discardBomb},
        {"01", STATE_PLANTED, &QMBattleBomb::plantBomb},
        {"2", STATE_HELD, &QMBattleBomb::pickUpBomb},
        {"03", STATE_REMOVING, &QMBattleBomb::startRemoveBomb},
        {"034", STATE_EXPLODING, &QMBattleBomb::bombTimeUp},
        {"4", STATE_PLANTED, &QMBattleBomb::quitRemovingBomb},
        {"04", STATE_REMOVED, &QMBattleBomb::finishRemovingBomb},
    };
    // The rows list states as characters, so this works only while each state is a single digit.
    const char state = static_cast<char>('0' + current);
    for (const Row& row : ROWS)
        if (row.to == target && row.from.find(state) != std::string_view::npos) return row.change;
    // Must come before the test for equal states: a change from held to held can mean a new
    // holder, who needs the weapon. Coming from `STATE_DISCARDED`, the table has already chosen
    // `pickUpBomb`.
    if (target == STATE_HELD) return &QMBattleBomb::initializeBomb; // a player gets the bomb, maybe from another
    if (target == current) return &QMBattleBomb::unchanged;
    throw Error("Bomb: Got illegal change message: current state: " + toText(current) + ", target state" +
                toText(target));
}

// The sound position is set first, so that the handlers play their sounds at the new place. During
// the handler, `_state`, `_holder` and `_place` still have their old values, on which some
// handlers rely. An illegal change throws before `setBombState`, which leaves these three as they
// were.
void QMBattleBomb::handleChange(const Ref<C4Sync>& sync) {
    setXYZ(*sync);
    // Handlers may edit this copy, for instance to clear the holder, and `setBombState` then
    // stores the edited values. The caller's message stays unchanged.
    C4Sync change = *sync;
    (this->*findChange(_state, sync->state))(change);
    setBombState(change);
}

void QMBattleBomb::setXYZ(const C4Sync& sync) {
    const Vector3 place{sync.x, sync.y, sync.z};
    // A place of all zeros means that the message carries no position. The sound then comes from
    // the local player's bomb model, if there is one; a bomb object without a model leaves the
    // last sound position in use.
    if (place != Vector3{} || !bombObject) _soundPlace = place;
    else if (bombObject->model()) _soundPlace = bombObject->model()->position();
}

void QMBattleBomb::setBombState(const C4Sync& sync) {
    _state = sync.state;
    _place = {sync.x, sync.y, sync.z};
    _holder = sync.hlbID;
    // Repeated after the handler, because `giveToLocalPlayer` may just have set a new
    // `bombObject`.
    setXYZ(sync);
}

// --- While it is carried -----------------------------------------------------------------------------------------

void QMBattleBomb::quitGame(C4Sync& /*sync*/) {
    // Tests the holder from before this message, since the new state isn't stored yet.
    if (isHeldBySelf()) QMBattle::getInstance()->weaponController->discardWp(false, -1, true);
}

void QMBattleBomb::discardBomb(C4Sync& sync) {
    _c4Sound->playDisarm(_soundPlace);
    tip("btl_bomb_drop1", "btl_bomb_drop2");
    // `setBombState` stores this as the holder, so a dropped bomb belongs to nobody.
    sync.hlbID = 0;
}

// Only plays the sound and shows the message; unlike `initializeBomb`, it puts no weapon into the
// holder's list.
void QMBattleBomb::pickUpBomb(C4Sync& sync) {
    _c4Sound->playDisarmed(_soundPlace);
    tellHolder(sync.hlbID);
}

void QMBattleBomb::initializeBomb(C4Sync& sync) {
    // The bomb may come from any state but `STATE_DISCARDED`, even a planted one, so its light and
    // beeps must end here.
    effects().c4halo()->stop();
    _c4Sound->stopBeep();
    if (players()->isLocalPlayerByBid(sync.hlbID)) {
        giveToLocalPlayer();
    } else if (const Ref<QMBattleNetPlayer> holder = players()->getNetPlayerByBid(sync.hlbID)) {
        const Ref<QMBattleCharacter> character = holder->character();
        // A reference, so that the assignment below fills the entry in the character's list. A
        // bomb that is already there is kept.
        Ref<QMBattleWeapon>& bomb = character->weaponList[0][weaponTypeId];
        if (!bomb) bomb = QMWeaponPoolUtil::instance().getNetBombWeapon(character);
    }
    tellHolder(sync.hlbID);
}

// The holder's name is passed on only if the local player is on the bomb team; the others get an
// empty one. If the id belongs to no known player, no message appears.
void QMBattleBomb::tellHolder(int32_t holder) const {
    if (players()->isLocalPlayerByBid(holder)) tip("btl_bomb_pick", "btl_bomb_pick");
    else if (const Ref<QMBattleNetPlayer> player = players()->getNetPlayerByBid(holder))
        tip("btl_bomb_goal1", "btl_bomb_goal2", isBombTeam() ? player->name() : std::string());
}

void QMBattleBomb::giveToLocalPlayer() {
    QMBattleLocalCharacter& character = localCharacter();
    const int32_t pack = character.curWeaponPacIndex();
    bombObject = QMWeaponPoolUtil::instance().getLocalBombWeapon(players()->localPlayer->localCharacter());
    Ref<QMBattleWeapon>& slot = character.weaponList[pack][QMBattleCharacter::PACKAGE_SLOT_BOMB];
    // `slot` refers to the entry in the list, so this puts the new bomb in place and hands back
    // the previous weapon, which may be null.
    const Ref<QMBattleWeapon> old = std::exchange(slot, bombObject);
    slot->slot = QMBattleCharacter::PACKAGE_SLOT_BOMB;
    if (const Ref<PackageVO> package = character.weaponPackages.getValue(toText(pack))) package->bomb = _vo;
    if (!old) return character.proposeChangeWeapon(weaponTypeId);
    // Has to happen before `dispose`, or the character would still hold the disposed weapon. An
    // old bomb that isn't in hand is disposed of without a change of weapon.
    if (old == character.currentWeapon) character.changeWeapon(weaponTypeId); // replaces the weapon in hand
    old->dispose();
}

// --- Planted -----------------------------------------------------------------------------------------------------

void QMBattleBomb::plantBomb(C4Sync& sync) {
    _c4Sound->playPlant(_soundPlace);
    // Takes the position from the message, because `_place` is still the old one. `bombTimeUp`
    // later reads the explosion's position from this halo.
    effects().c4halo()->active(sync.x, sync.y, sync.z, 0, 0, 1, static_cast<double>(Clock::runtimeMs()));
    QMUIDataCollector::show<C4PlantResetData>();
    tip("btl_bomb_set1", "btl_bomb_set2");
    // The planter is looked up while the message still has his id, as the radio message uses his
    // voice. If he isn't found, there is no radio message.
    const Ref<QMBattleCharacter> planter = players()->getCharaterByBid(sync.hlbID);
    if (!planter) return;
    radio().playBombPlanted(planter->getRadioGender());
    sync.hlbID = 0;
}

void QMBattleBomb::startRemoveBomb(C4Sync& sync) {
    const bool own = players()->isLocalPlayerByBid(sync.hlbID);
    tip("btl_bomb_defusing1", own ? "btl_bomb_defusing2" : "btl_bomb_defusing3");
    // Only the defuser's own game counts down. The id stays in the message, so `_holder` becomes
    // the local player and `finishRemoveTimer` later passes its `isRemovingBomb` test.
    if (own && !isBombTeam()) startCountdown(localCharacter().unpackTime(), DEFUSING, &QMBattleBomb::finishRemoveTimer);
}

// The halo and the beeps go on, because the bomb is still live. `_startTime` also keeps running
// through the defusing, so the beeps don't fall back to a slower stage.
void QMBattleBomb::quitRemovingBomb(C4Sync& /*sync*/) {
    stopCountdown();
    QMUIDataCollector::show<C4PlantResetData>();
    tip("btl_bomb_defusefail1", "btl_bomb_defusefail2");
}

void QMBattleBomb::finishRemovingBomb(C4Sync& /*sync*/) {
    _c4Sound->stopBeep();
    radio().playRoundEndDefuse(localCharacter().getRadioGender());
    effects().c4halo()->stop();
    QMUIDataCollector::show<C4PlantResetData>();
    tip("btl_bomb_defuse1", "btl_bomb_defuse2");
}

void QMBattleBomb::bombTimeUp(C4Sync& /*sync*/) {
    stopCountdown(); // the local player may have been defusing the bomb
    QMUIDataCollector::show<C4PlantResetData>();
    QMBattleC4Halo& halo = *effects().c4halo();
    // `pVec` and `nVec` are read after this call, so `stop` has to leave them intact.
    halo.stop();
    effects().c4explo()->active(halo.pVec, halo.nVec, static_cast<double>(Clock::runtimeMs()));
    _c4Sound->stopBeep();
    _c4Sound->playExplode(halo.pVec);
    tip("btl_bomb_explode1", "btl_bomb_explode2");
    reportDamage();
}

/// Reports the damage that the explosion does to the local player, if he is near enough.
void QMBattleBomb::reportDamage() const {
    // Uses the position stored before this message, since `setBombState` runs only after the
    // handler.
    const Vector3 offset = _place - localCharacter().model->position();
    // Compares squares, which saves a square root. With a range of 500, for example, an offset of
    // (300, 400, 0) gives 250000 on both sides and so no damage: the player must be strictly
    // nearer.
    if (offset.dot(offset) >= _vo->c4ExplosionRange * _vo->c4ExplosionRange) return;
    sendHit(*selfHit(toInt32(players()->localPlayer->bid()), toText(_vo->id), toInt32(_vo->harmfulness), offset));
}

} // namespace qm
