/*
 * Keeps the weapons that lie on the ground, the bomb, and the thrown weapons and missiles in
 * flight, and changes the players' loadouts as weapons are dropped and picked up. The client only
 * asks for a pick-up; weapons change hands when the server's broadcast arrives. Changes to the
 * local player's slots are recorded, so that recoverFromChange can restore the loadout saved
 * earlier by backUpOriginalWeaponList. Weapons taken off the ground and thrown weapons that have
 * landed return to pools.
 */
#include "battle/logic/controller/QMBattleWeaponController.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponMissileAbility.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/object/QMBattleMissile.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/local/QMBattleLocalBombWeapon.h"
#include "battle/logic/model/weapon/local/QMBattleLocalThrowingWeapon.h"
#include "battle/logic/model/weapon/net/QMBattleNetBombWeapon.h"
#include "battle/logic/model/weapon/net/QMBattleNetThrowingWeapon.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/model/weapon/QMDiscardedWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/QMThreadProxy.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/scene/Skin.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Hit.h"

#include <set>

namespace qm {

static const Ref<QMBattleLocalPlayer>& localPlayer() { return QMBattle::getInstance()->playerController->localPlayer; }
static const Ref<QMBattleLocalCharacter>& localCharacter() { return localPlayer()->localCharacter(); }
static bool isBomb(int32_t wid) { return wid == QMBattleBomb::weaponTypeId; }

/// Reports a failure of `call`, and lets the battle go on.
static void guarded(const char* work, const auto& call) {
    // Steps of `call` after the failing one are skipped, and those before it stay done. Only
    // exceptions derived from std::exception are caught here.
    try {
        call();
    } catch (const std::exception& error) {
        QMThreadProxy::instance().logicThread()->createLogErrorMessage(QMBattle::s().EnterFrameStackInfo + "." + work +
                                                                       error.what());
    }
}

// In both tables -1 is the empty mark: no weapon in `originalWeapons_`, no change in
// `changeRecord_`, where 1 marks a changed slot.
QMBattleWeaponController::QMBattleWeaponController() : bomb_(make<QMBattleBomb>()) {
    for (Slots* slots : {&originalWeapons_, &changeRecord_})
        for (auto& package : *slots) package.fill(-1);
}

QMBattleWeaponController::~QMBattleWeaponController() = default;

void QMBattleWeaponController::init(const Ref<BattleBeginState>& battleBeginState) {
    bomb_->init();
    // Takes the smaller of the announced count and the real one, so that a count of 5 with 3
    // entries lays 3 weapons and doesn't read past the end.
    for (int i = 0; i < std::min(battleBeginState->dsLen, battleBeginState->ds.size()); ++i) {
        const DiscardedWeapon& weapon = *battleBeginState->ds.at(i);
        lay(weapon.id, weapon.wId, {weapon.x, weapon.y, weapon.z});
    }
}

/// Updates all weapons in `list`. A weapon may remove itself from the list during its update.
static void updateAll(const auto& list, double deltaTime) {
    // Moves on only if the weapon is still in its place. If A removes itself from [A, B, C], B
    // slides to index 0 and is updated next instead of being skipped. The copy in `one` keeps the
    // weapon alive through its own update, and an index stays usable where a removal would
    // invalidate iterators.
    for (size_t i = 0; i < list.size();) {
        auto one = list[i];
        one->update(deltaTime);
        if (i < list.size() && list[i] == one) ++i;
    }
}

void QMBattleWeaponController::update(double deltaTime) {
    // All the work shares one guard, so a failure in one list also skips the lists after it, until
    // the next update.
    guarded("weaponcontroller update error.", [&] {
        checkDiscardedWeaponPickable(deltaTime);
        updateAll(localThrowing_, deltaTime);
        updateAll(netThrowing_, deltaTime);
        updateAll(throwing_, deltaTime);
        updateAll(missiles_, deltaTime);
    });
}

void QMBattleWeaponController::dispose() {
    clearDiscardedWeapons();
    bomb_->dispose();
    localThrowing_.clear();
    netThrowing_.clear();
    throwing_.clear();
    missiles_.clear();
    idleMissiles_.clear();
}

// --- On the ground -----------------------------------------------------------------------------------------------

Ref<QMDiscardedWeapon> QMBattleWeaponController::lay(int32_t id, int32_t wid, const Vector3& place) {
    // Takes a weapon from the pool, places and registers it, and then shows it. The caller gets it
    // back in order to turn it, as only some callers know a direction.
    Ref<QMDiscardedWeapon> weapon = QMWeaponPoolUtil::instance().popFromDiscardedWeaponPool(id, wid);
    weapon->model->setPosition(place);
    addDiscardedWeapon(id, weapon);
    weapon->show();
    return weapon;
}

void QMBattleWeaponController::addDiscardedWeapon(int32_t id, const Ref<QMDiscardedWeapon>& weapon) {
    // Whatever lay under this id goes back to the pool first; overwriting the entry would lose it
    // to the pool.
    deleteDiscardedWeapon(id);
    discardedWeapons_[id] = weapon;
    weapon->id = id;
}

// An unknown id is ignored. The callers rely on this, as they delete without looking first.
void QMBattleWeaponController::deleteDiscardedWeapon(int32_t id) {
    auto found = discardedWeapons_.find(id);
    if (found == discardedWeapons_.end()) return;
    // The weapon is handed to the pool before the erase, which destroys the entry that `found`
    // points to.
    QMWeaponPoolUtil::instance().pushToDiscardedWeaponPool(found->second);
    discardedWeapons_.erase(found);
}

// Every pass removes the first entry, so the loop ends. The id is passed by value and so outlives
// its entry.
void QMBattleWeaponController::clearDiscardedWeapons() {
    while (!discardedWeapons_.empty()) deleteDiscardedWeapon(discardedWeapons_.begin()->first);
}

Ref<QMDiscardedWeapon> QMBattleWeaponController::getWeaponById(int32_t id) const {
    auto found = discardedWeapons_.find(id);
    return found == discardedWeapons_.end() ? Ref<QMDiscardedWeapon>() : found->second;
}

// Finds a weapon that could be exchanged for the one in hand, which means one for the same slot.
// The first match in the container's order wins, not the nearest. With nothing in hand there is no
// result.
Ref<QMDiscardedWeapon> QMBattleWeaponController::getPickableWeapon() const {
    const Ref<QMBattleLocalCharacter>& character = localCharacter();
    if (!character->currentWeapon) return {};
    const int32_t slot = character->getWeaponIndexById(character->currentWeapon->vo()->id);
    for (const auto& [id, weapon] : discardedWeapons_)
        if (weapon->canPick() && WeaponVO::getWeaponIndex(weapon->wid) == slot) return weapon;
    return {};
}

/// Asks the server for the weapons that the player walks over and has a free slot for, at most one for each slot.
void QMBattleWeaponController::checkDiscardedWeaponPickable(double deltaTime) {
    checkTimer_ += deltaTime;
    if (checkTimer_ < CHECK_TIME) return;
    // Starts again from zero instead of carrying the surplus over, so two checks are never closer
    // together than CHECK_TIME.
    checkTimer_ = 0;
    const Ref<QMBattleLocalCharacter>& character = localCharacter();
    // Only a living human picks weapons up.
    if (!character || character->type != CharacterConstants::TYPE_HUMAN || character->hp <= 0) return;

    std::set<int32_t> seen;
    for (const auto& [id, weapon] : discardedWeapons_) {
        weapon->show();
        if (!weapon->canPick()) continue;
        bool lies = bomb_->state() == QMBattleBomb::STATE_DISCARDED;
        // The bomb can be picked up only while it lies discarded, and only by its own team. A
        // planted bomb therefore stays where it is.
        if (isBomb(weapon->wid) && !(lies && bomb_->isBombTeam())) continue;
        int32_t slot = WeaponVO::getWeaponIndex(weapon->wid);
        // For slots up to SECOND_INDEX, a second pickable weapon for the same slot ends the whole
        // check. With two such weapons in reach and the slot free, the first is requested and the
        // second stops the loop. Higher slots aren't tracked.
        if (slot <= WeaponVO::SECOND_INDEX && !seen.insert(slot).second) return;
        // A request changes nothing yet: the weapon stays on the ground until handlePickUpBro.
        if (!character->getWeapon(slot)) pickUpWp(id);
    }
}

void QMBattleWeaponController::pickUpWp(int32_t id) {
    PickUpWeapon request;
    request.id = id;
    QMNetDataCollector::instance().addNetData(make<PickupWpData>(request.encode()));
}

// --- From the server ---------------------------------------------------------------------------------------------

void QMBattleWeaponController::handleC4Sync(const Ref<C4Sync>& data) { bomb_->handleChange(data); }

// Wraps a change of the bomb that arrived in a drop or pick-up message as a C4Sync, so that it
// takes the same path as the server's own sync.
void QMBattleWeaponController::syncBomb(int32_t holder, const Vector3& place, int32_t state) {
    Ref<C4Sync> sync = make<C4Sync>();
    sync->hlbID = holder;
    sync->x = place.x, sync->y = place.y, sync->z = place.z;
    sync->state = state;
    handleC4Sync(sync);
}

// A planted bomb and one that was dropped, by choice or on death, have states of their own. Any
// other kind of drop, such as an exchange, gives STATE_INVALID.
static int32_t bombStateAfter(int32_t dropKind) {
    using Kind = QMBattleWeaponController::DropKind;
    if (dropKind == Kind::BOMB_PLANTED) return QMBattleBomb::STATE_PLANTED;
    bool lies = dropKind == Kind::ON_DEATH || dropKind == Kind::BOMB_DROPPED;
    return lies ? QMBattleBomb::STATE_DISCARDED : QMBattleBomb::STATE_INVALID;
}

// Puts the dropped weapon on the ground for everybody, then updates whoever dropped it. In an
// exchange, `id` and `wId` are the weapon given up, `tarId` and `tarWId` the one taken.
void QMBattleWeaponController::handleDiscardWpBro(const Ref<DiscardWeaponRe>& data) {
    guarded("handle discard weapon reply error.", [&] {
        const Vector3 place{data->x, data->y, data->z};
        if (isBomb(data->wId)) syncBomb(data->bID, place, bombStateAfter(data->flag));
        Ref<QMDiscardedWeapon> dropped = lay(data->id, data->wId, place);

        const QMBattlePlayerController& players = *QMBattle::getInstance()->playerController;
        if (players.isLocalPlayerByBid(data->bID)) return applyLocalDrop(*data, *dropped);
        Ref<QMBattleNetPlayer> player = players.getNetPlayerByBid(data->bID);
        // If the player isn't known, the weapon still lies on the ground; only its direction and
        // the exchange are left out.
        if (!player) return;
        // The character's angle is in degrees and the model's in radians: 90 becomes about 1.57.
        dropped->model->rotationZ = GeometryUtil::toRad(player->character()->rotateZ);
        if (data->flag == EXCHANGE) netPickUpWeaponOnGround(data->tarId, data->tarWId, player);
    });
}

void QMBattleWeaponController::applyLocalDrop(const DiscardWeaponRe& data, const QMDiscardedWeapon& dropped) {
    const Ref<QMBattleLocalCharacter>& character = localCharacter();
    dropped.model->rotationZ = GeometryUtil::toRad(character->rotateZ);
    character->setWeaponUsed();

    int32_t package = character->curWeaponPacIndex(), slot = WeaponVO::getWeaponIndex(data.wId);
    // Marks the slot as changed, so that recoverFromChange restores it.
    at(changeRecord_, package, slot) = 1;
    auto& slots = character->weaponList[package];
    // The slot has to be emptied before the exchange, because localPickUpWeaponOnGround fills only
    // a free one. `gone` keeps the old weapon alive until the new one is in place, and it is
    // disposed of after that.
    Ref<QMBattleWeapon> gone;
    if (auto found = slots.find(slot); found != slots.end()) {
        gone = found->second;
        slots.erase(found);
    }
    if (data.flag == EXCHANGE)
        localPickUpWeaponOnGround(data.tarId, data.tarWId, {data.curBlts, data.clpBlts, data.curgls});
    if (gone) gone->dispose();

    Ref<QMBattleWeapon> next = character->getNextWeaponExceptCurrent();
    if (!next || next == character->currentWeapon) return;
    // Clears the weapon in hand first, as it may be the one just dropped, and then proposes the
    // next one. If there is no other weapon, the method has returned above.
    character->currentWeapon = nullptr;
    character->proposeChangeWeapon(next->vo()->id);
}

void QMBattleWeaponController::handlePickUpBro(const Ref<PickUpWeaponRe>& data) {
    // A held bomb has no place of its own, so a default vector is passed.
    if (isBomb(data->wId)) syncBomb(data->bID, {}, QMBattleBomb::STATE_HELD);
    const QMBattlePlayerController& players = *QMBattle::getInstance()->playerController;
    // For others, only the weapon list and the ground change. The player may be null if the id is
    // unknown, which netPickUpWeaponOnGround checks.
    if (!players.isLocalPlayerByBid(data->bID))
        return netPickUpWeaponOnGround(data->id, data->wId, players.getNetPlayerByBid(data->bID));

    const Ref<QMBattleLocalCharacter>& character = localCharacter();
    character->setWeaponUsed();
    localPickUpWeaponOnGround(data->id, data->wId, {data->curBlts, data->clpBlts, data->curgls});
    // Chosen after the pick-up, so the new weapon can be among the candidates.
    Ref<QMBattleWeapon> next = character->getNextWeapon();
    if (next && next != character->currentWeapon) character->proposeChangeWeapon(next->vo()->id);
}

// Makes the ground match the server's complete list. With 1, 2 and 3 on the ground and 2 and 4 in
// the list, 4 is laid, 1 and 3 are removed, and 2 stays untouched where it is.
void QMBattleWeaponController::handleWpSync(const Ref<DiscardedWeaponsSync>& data) {
    std::set<int32_t> listed;
    for (const Ref<DiscardedWeapon>& weapon : data->ds.items()) {
        listed.insert(weapon->id);
        if (!getWeaponById(weapon->id)) lay(weapon->id, weapon->wId, {weapon->x, weapon->y, weapon->z});
    }
    for (auto next = discardedWeapons_.begin(); next != discardedWeapons_.end();) {
        // The iterator moves on before the deletion, which erases the entry it has just left.
        int32_t id = (next++)->first;
        if (!listed.contains(id)) deleteDiscardedWeapon(id);
    }
}

void QMBattleWeaponController::localPickUpWeaponOnGround(int32_t id, int32_t wid, const Rounds& rounds) {
    const Ref<QMBattleLocalCharacter>& character = localCharacter();
    int32_t package = character->curWeaponPacIndex(), slot = WeaponVO::getWeaponIndex(wid);
    // A filled slot keeps its weapon. The one on the ground is removed in either case, since the
    // server has already given it away.
    if (!character->getWeapon(slot)) {
        at(changeRecord_, package, slot) = 1;
        localSetNewWeapon(wid, slot, package, rounds);
        QMGameEngine::s().debugText->appendText("pick up weapon : " + toText(wid));
    }
    deleteDiscardedWeapon(id);
}

void QMBattleWeaponController::netPickUpWeaponOnGround(int32_t id, int32_t wid, const Ref<QMBattleNetPlayer>& player) {
    // Without a player the weapon also stays on the ground.
    if (!player) return;
    const Ref<QMBattleNetCharacter>& character = player->netCharacter();
    // Other players' weapons are all kept in package 0 by weapon id, not by package and slot as
    // for the local player. The reference is to the map's own entry, so assigning to it fills the
    // list. A weapon the player already has is kept.
    Ref<QMBattleWeapon>& weapon = character->weaponList[0][wid];
    QMWeaponPoolUtil& pools = QMWeaponPoolUtil::instance();
    if (!weapon && isBomb(wid)) weapon = pools.getNetBombWeapon(character);
    if (!weapon) weapon = pools.popFromNetWeaponPool(PropConfig::instance().getWeapon(wid), character);
    deleteDiscardedWeapon(id);
}

// --- The first loadout -------------------------------------------------------------------------------------------

int32_t& QMBattleWeaponController::at(Slots& slots, int32_t package, int32_t slot) {
    // Both numbers are checked: one out of range throws instead of touching other memory. A
    // negative number becomes a huge one in the cast and throws as well.
    return slots.at(static_cast<size_t>(package)).at(static_cast<size_t>(slot));
}

// Replaces whatever the slot holds. An id that PropConfig has no record for empties the slot.
void QMBattleWeaponController::localSetNewWeapon(int32_t wid, int32_t slot, int32_t package,
                                                 const std::optional<Rounds>& rounds) {
    const Ref<QMBattleLocalCharacter>& character = localCharacter();
    Ref<QMBattleWeapon>& place = character->weaponList[package][slot];
    if (place) {
        // The character must let go of the weapon before it is disposed of, or it would go on
        // holding a disposed one.
        if (character->currentWeapon == place) character->currentWeapon = nullptr;
        place->dispose();
    }
    Ref<WeaponVO> record = PropConfig::instance().getWeapon(wid);
    if (!record) {
        // The erase destroys the entry that `place` refers to, so `place` must not be used after
        // it. The slot in the player's package record is cleared too, to agree with the list.
        character->weaponList[package].erase(slot);
        if (Ref<PackageVO> bought = character->weaponPackages.getValue(toText(package))) bought->setNullByIndex(slot);
        return;
    }
    if (isBomb(wid)) {
        place = QMWeaponPoolUtil::instance().getLocalBombWeapon(character);
        return;
    }
    place = QMWeaponPoolUtil::instance().popWeapon(record, character);
    // Without `rounds`, as when the loadout is restored, the weapon keeps the ammunition it came
    // with from the pool.
    if (!rounds) return;
    place->clipBulletsNumber = rounds->clip;
    place->remainingBulletsNumber = rounds->spare;
    // Only a weapon with a missile ability has a separate count of launcher rounds.
    if (auto launcher = place->getAbilityByName("missile").as<QMBattleWeaponMissileAbility>())
        launcher->clipBulletsNumber = rounds->launcher;
}

void QMBattleWeaponController::backUpOriginalWeaponList(const Loadout& weaponList) {
    // Forgets the earlier backup, so slots that are empty now don't keep an old id.
    for (auto& package : originalWeapons_) package.fill(-1);
    for (const auto& [package, slots] : weaponList)
        for (const auto& [slot, weapon] : slots)
            if (weapon && package >= 1 && package <= MAX_NUM_PACKAGES && slot >= 1 && slot <= MAX_NUM_WEAPONS)
                at(originalWeapons_, package, slot) = weapon->vo()->id;
}

// Puts the saved weapon back into every slot marked as changed. A slot changed several times is
// restored once, straight to the original, and unmarked slots keep their weapons and ammunition.
void QMBattleWeaponController::recoverFromChange() {
    for (int32_t package = 1; package <= MAX_NUM_PACKAGES; ++package)
        for (int32_t slot = 1; slot <= MAX_NUM_WEAPONS; ++slot) {
            if (at(changeRecord_, package, slot) != 1) continue;
            // A bomb that the player holds stays with him.
            if (slot == QMBattleCharacter::PACKAGE_SLOT_BOMB && bomb_->isHeldBySelf()) continue;
            // This is -1 if the slot had no weapon when the loadout was saved.
            int32_t wid = at(originalWeapons_, package, slot);
            localSetNewWeapon(wid, slot, package);
            QMGameEngine::s().debugText->appendText("recover weapon: " + toText(wid) + " " + toText(package) + " " +
                                                    toText(slot));
        }
    // All marks are cleared, including that of a bomb which was kept, so calling again without new
    // changes does nothing.
    clearChangeRecord();
}

void QMBattleWeaponController::clearChangeRecord() {
    for (auto& package : changeRecord_) package.fill(-1);
}

// --- In flight ---------------------------------------------------------------------------------------------------

template <class Weapon>
static void takeOff(std::vector<Ref<Weapon>>& list, const Ref<Weapon>& weapon) {
    // A weapon already in flight is not added twice; otherwise it would be updated twice in each
    // step and stand twice in the world.
    if (std::find(list.begin(), list.end(), weapon) != list.end()) return;
    list.push_back(weapon);
    QMBattle::getInstance()->world->addObject(weapon->model());
}

/// Ends a weapon's flight; false if the weapon isn't in flight.
template <class Weapon>
static bool land(std::vector<Ref<Weapon>>& list, const Ref<Weapon>& weapon) {
    // The result tells the callers whether to return the weapon to its pool. A second call finds
    // nothing and returns false, so the same weapon can't enter the pool twice.
    if (std::erase(list, weapon) == 0) return false;
    QMBattle::getInstance()->world->removeObject(weapon->model());
    return true;
}

void QMBattleWeaponController::addLocalThrowingWeapon(const Ref<QMBattleLocalWeapon>& weapon) {
    takeOff(localThrowing_, weapon);
}

void QMBattleWeaponController::removeLocalThrowingWeapon(const Ref<QMBattleLocalWeapon>& weapon) {
    // The copy is needed because `weapon` may refer to the list's own element, which the erase in
    // land() overwrites or destroys.
    Ref<QMBattleLocalWeapon> kept = weapon;
    if (land(localThrowing_, kept))
        QMWeaponPoolUtil::instance().pushToLocalThrowingWeaponPool(kept.as<QMBattleLocalThrowingWeapon>());
}

void QMBattleWeaponController::addNetThrowingWeapon(const Ref<QMBattleNetWeapon>& weapon) {
    takeOff(netThrowing_, weapon);
}

void QMBattleWeaponController::removeNetThrowingWeapon(const Ref<QMBattleNetWeapon>& weapon) {
    Ref<QMBattleNetWeapon> kept = weapon;
    if (land(netThrowing_, kept))
        QMWeaponPoolUtil::instance().pushToNetThrowingWeaponPool(kept.as<QMBattleNetThrowingWeapon>());
}

void QMBattleWeaponController::addThrowingWeapon(const Ref<QMBattleWeapon>& weapon) { takeOff(throwing_, weapon); }

void QMBattleWeaponController::removeThrowingWeapon(const Ref<QMBattleWeapon>& weapon) {
    // A copy for the same reason as in removeLocalThrowingWeapon.
    Ref<QMBattleWeapon> kept = weapon;
    if (land(throwing_, kept)) QMWeaponPoolUtil::instance().pushWeapon(kept);
}

// Reuses an idle missile of this type or makes a new one. Only a new one goes through init(); a
// reused one is returned as it was handed in. The first request for a type creates its empty list.
Ref<QMBattleMissile> QMBattleWeaponController::popMissile(int32_t type) {
    std::vector<Ref<QMBattleMissile>>& idle = idleMissiles_[type];
    if (idle.empty()) {
        Ref<QMBattleMissile> missile = make<QMBattleMissile>(type);
        missile->init();
        return missile;
    }
    Ref<QMBattleMissile> missile = idle.back();
    idle.pop_back();
    return missile;
}

// Only stores the missile for reuse. Taking it out of flight is the separate work of
// removeMissile.
void QMBattleWeaponController::pushMissile(const Ref<QMBattleMissile>& missile) {
    idleMissiles_[missile->type()].push_back(missile);
}

// Unlike takeOff, this doesn't look for duplicates, so a missile must be added once per flight.
void QMBattleWeaponController::addMissile(const Ref<QMBattleMissile>& missile) {
    missiles_.push_back(missile);
    QMBattle::getInstance()->world->addProp(missile->model);
}

void QMBattleWeaponController::removeMissile(const Ref<QMBattleMissile>& missile) {
    // Copied because `missile` may refer to an element of `missiles_`. The model is taken out of
    // the world only if the missile was in flight, so a repeated call does nothing.
    Ref<QMBattleMissile> kept = missile;
    if (std::erase(missiles_, kept) > 0) QMBattle::getInstance()->world->removeProp(kept->model);
}

} // namespace qm
