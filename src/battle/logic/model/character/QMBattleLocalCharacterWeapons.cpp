// The local character's weapons, in packages (sets from which the player chooses one for each life).
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/weapon/local/QMBattleLocalBombWeapon.h"
#include "battle/logic/model/weapon/local/QMBattleLocalThrowingWeapon.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/model/weapon/QMDiscardedWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

// Packages are numbered from 1, and the number as text is their key in `weaponPackages`.
static constexpr int32_t PACKAGES = 5;
// These slots have a capacity and a count besides the weapon itself. A throwable that is missing
// from its slot is made anew when the package is reset.
static constexpr int32_t THROWABLE_SLOTS[] = {QMBattleCharacter::PACKAGE_SLOT_GRENADE,
                                              QMBattleCharacter::PACKAGE_SLOT_FLASH,
                                              QMBattleCharacter::PACKAGE_SLOT_SMOKE};

// --- Creation ----------------------------------------------------------------------------------------------------

void QMBattleLocalCharacter::initWeapons(const Ref<PlayerBattleVO>& playerBattleVO) {
    QMBattleCharacter::initWeapons(playerBattleVO);
    weaponList.clear();
    for (int32_t index = 1; index <= PACKAGES; ++index)
        if (const Ref<PackageVO> package = weaponPackages.getValue(toText(index))) makePackage(index, *package);
    // `makePackage` adds the knife to the empty record. `weaponPackages` gets no entry for it, so
    // `resetPackWeapons` and `restoreGrenade` return early for such a player.
    if (weaponList.empty()) makePackage(1, *make<PackageVO>()); // players without any package get a knife
    QMBattle::getInstance()->weaponController->backUpOriginalWeaponList(weaponList);
}

// Fills the slots of one package with inactive weapons and prepares the counts of its throwables.
// Slots without a record in the package get no entry, so lookups must expect them to be missing.
void QMBattleLocalCharacter::makePackage(int32_t packIndex, PackageVO& package) {
    WeaponSlots& slots = weaponList[packIndex];
    auto& capacities = weaponClipCapacity[packIndex];
    auto& numbers = weaponClipNumber[packIndex];
    // The knife is stored in the package record itself, not just in the slot, because
    // `canChangePackgeTo` reads `meleeWeapon` there without a check.
    if (!package.meleeWeapon) package.meleeWeapon = PropConfig::instance().getWeapon(PropIDConstants::QM_KNIFE);
    const std::pair<int32_t, Ref<WeaponVO>> held[] = {{PACKAGE_SLOT_PRIMARY, package.primaryWeapon},
                                                      {PACKAGE_SLOT_SECONDARY, package.secondaryWeapon},
                                                      {PACKAGE_SLOT_MELEE, package.meleeWeapon}};
    for (const auto& [slot, weapon] : held)
        if (weapon) slots[slot] = makeWeapon(weapon);
    for (int32_t slot : THROWABLE_SLOTS) {
        const Ref<WeaponVO>& weapon = *throwableOf(package, slot);
        if (!weapon) continue;
        slots[slot] = makeWeapon(weapon);
        capacities[slot] = 1;
        // The count starts at 0 and is raised to the capacity of 1 by `resetPackWeapons`.
        // `try_emplace` keeps a count that already exists.
        numbers.try_emplace(slot, 0);
    }
}

// Takes a weapon from the pool with this character as its owner. It stays inactive until
// `takeInHand` activates it, so that a package can be filled without showing its weapons.
Ref<QMBattleWeapon> QMBattleLocalCharacter::makeWeapon(const Ref<WeaponVO>& record) {
    Ref<QMBattleWeapon> weapon = QMWeaponPoolUtil::instance().popWeapon(record, Ref(this));
    weapon->deactive();
    return weapon;
}

void QMBattleLocalCharacter::disposeWeapons() {
    QMBattleCharacter::disposeWeapons();
    // `std::exchange` empties the member before the first weapon is disposed of, so code that runs
    // during `dispose` finds no half-disposed list.
    for (const auto& [index, slots] : std::exchange(weaponList, {}))
        for (const auto& [slot, weapon] : slots)
            if (weapon) weapon->dispose();
}

// --- Between lives -----------------------------------------------------------------------------------------------

void QMBattleLocalCharacter::resetPackWeapons(int32_t packIndex) {
    // Both the weapons and the record are needed: the record tells which throwables to make anew.
    const auto found = weaponList.find(packIndex);
    const Ref<PackageVO> package = weaponPackages.getValue(toText(packIndex));
    if (found == weaponList.end() || !package) return;
    WeaponSlots& slots = found->second;
    for (int32_t slot : {PACKAGE_SLOT_PRIMARY, PACKAGE_SLOT_SECONDARY, PACKAGE_SLOT_MELEE}) {
        const Ref<QMBattleWeapon> weapon = weaponAt(packIndex, slot);
        if (weapon) weapon->deactive(), weapon->resetState();
    }
    for (int32_t slot : THROWABLE_SLOTS) {
        // A throwable that is still there is reset; a missing one is made from the package record,
        // if the package has one for this slot.
        if (const Ref<QMBattleWeapon> weapon = weaponAt(packIndex, slot)) weapon->resetState();
        else if (const Ref<WeaponVO>& record = *throwableOf(*package, slot)) slots[slot] = makeWeapon(record);
        // The count returns to the capacity, which is 1 for the throwables of `makePackage`. A
        // slot without a count is left without one.
        const auto number = weaponClipNumber[packIndex].find(slot);
        if (number != weaponClipNumber[packIndex].end()) number->second = weaponClipCapacity[packIndex][slot];
    }
    // The bomb isn't part of the package record. It keeps its slot only while this player holds
    // it, otherwise the entry would offer a bomb that is elsewhere.
    if (const Ref<QMBattleWeapon> bomb = weaponAt(packIndex, PACKAGE_SLOT_BOMB)) {
        bomb->deactive();
        if (!QMBattle::getInstance()->weaponController->bomb()->isHeldBySelf()) slots.erase(PACKAGE_SLOT_BOMB);
    }
}

void QMBattleLocalCharacter::restoreAmmo() {
    if (weaponList.empty()) return;
    for (int32_t slot : {PACKAGE_SLOT_PRIMARY, PACKAGE_SLOT_SECONDARY})
        if (const Ref<QMBattleWeapon> weapon = getWeapon(slot)) weapon->restoreAmmo();
    // A grenade that is still there isn't replaced, so a refill never leads to more than one in
    // the slot.
    if (QMBattle::battleType() != QMBattle::BATTLE_BIANYI && !getWeapon(PACKAGE_SLOT_GRENADE)) restoreGrenade();
    // The display comes last because it must show the numbers after the refill.
    if (currentWeapon)
        currentWeapon->showBullets(currentWeapon->clipBulletsNumber, currentWeapon->remainingBulletsNumber);
}

// Puts a new grenade into the current package and sets its count to 1. Nothing happens if the
// package record has no grenade.
void QMBattleLocalCharacter::restoreGrenade() {
    const Ref<PackageVO> package = weaponPackages.getValue(toText(_currentWeaponPacIndex));
    if (!package || !package->grenade) return;
    weaponList[_currentWeaponPacIndex][PACKAGE_SLOT_GRENADE] =
        QMBattleLocalThrowingWeapon::create(package->grenade, Ref(this));
    weaponClipNumber[_currentWeaponPacIndex][PACKAGE_SLOT_GRENADE] = 1;
}

// --- Finding weapons ---------------------------------------------------------------------------------------------

Ref<QMBattleWeapon> QMBattleLocalCharacter::weaponAt(int32_t packIndex, int32_t slot) const {
    // Looks up with `find`, because `operator[]` would insert an empty package and a later test
    // for a missing package would then fail to notice it.
    const auto slots = weaponList.find(packIndex);
    if (slots == weaponList.end()) return {};
    const auto weapon = slots->second.find(slot);
    return weapon == slots->second.end() ? Ref<QMBattleWeapon>() : weapon->second;
}

// Prefers the primary weapon, then the secondary one, then the melee weapon. The result is empty
// if none of them exists.
Ref<QMBattleWeapon> QMBattleLocalCharacter::getNextWeapon() const {
    for (int32_t slot : {PACKAGE_SLOT_PRIMARY, PACKAGE_SLOT_SECONDARY})
        if (Ref<QMBattleWeapon> weapon = getWeapon(slot)) return weapon;
    return getWeapon(PACKAGE_SLOT_MELEE);
}

// Skips the weapon in hand among the two guns, but not in the last step: with nothing else left,
// the melee weapon is returned even if it is the current one.
Ref<QMBattleWeapon> QMBattleLocalCharacter::getNextWeaponExceptCurrent() const {
    for (int32_t slot : {PACKAGE_SLOT_PRIMARY, PACKAGE_SLOT_SECONDARY})
        if (Ref<QMBattleWeapon> weapon = getWeapon(slot); weapon && weapon != currentWeapon) return weapon;
    return getWeapon(PACKAGE_SLOT_MELEE);
}

// A gun in hand is itself the one to discard. With a knife or throwable in hand the choice falls
// on the first gun, or on the melee weapon without guns. Empty hands give an empty result.
Ref<QMBattleWeapon> QMBattleLocalCharacter::getDiscardWeapon() const {
    if (!currentWeapon || WeaponVO::isShootingWeapon(currentWeapon->vo()->id)) return currentWeapon;
    return getNextWeapon();
}

// Walks around the ring of slots from `slot` in steps of 1 or -1 and returns the first slot that
// holds a weapon. If there is no other weapon, it returns `slot` itself.
int32_t QMBattleLocalCharacter::neighbour(int32_t slot, int32_t step) const {
    constexpr int32_t size = static_cast<int32_t>(_weaponIndexOrdered.size());
    const auto found = std::find(_weaponIndexOrdered.begin(), _weaponIndexOrdered.end(), slot);
    const bool known = found != _weaponIndexOrdered.end();
    const int32_t start = known ? static_cast<int32_t>(found - _weaponIndexOrdered.begin()) : -1;
    // A known slot is left out of the search, so one step less is needed. For an unknown one, the
    // start of -1 makes a forward search begin at place 0.
    for (int32_t i = 1; i <= (known ? size - 1 : size); ++i) {
        // Adding `2 * size` keeps the dividend from going negative, as `%` would then give a
        // negative place. With 6 slots, going back from place 0 gives (0 - 1 + 12) % 6 = 5.
        const int32_t place = (start + i * step + 2 * size) % size;
        const int32_t other = _weaponIndexOrdered[static_cast<size_t>(place)];
        if (getWeapon(other)) return other;
    }
    return slot;
}

// --- Changing the package ----------------------------------------------------------------------------------------

void QMBattleLocalCharacter::changePack(int32_t prePackIndex, int32_t nextPackIndex) {
    if (prePackIndex == nextPackIndex) return;
    // The reset precedes the move of the bomb, since it may erase the bomb slot of the new
    // package.
    resetPackWeapons(nextPackIndex);
    // The bomb goes along with the player. It is erased from the old package so that it is never
    // listed in two packages.
    if (const auto bomb = weaponAt(prePackIndex, PACKAGE_SLOT_BOMB).as<QMBattleLocalBombWeapon>()) {
        weaponList[nextPackIndex][PACKAGE_SLOT_BOMB] = bomb;
        weaponList[prePackIndex].erase(PACKAGE_SLOT_BOMB);
        bomb->deactive();
    }
    _currentWeaponPacIndex = nextPackIndex;
    QMUIDataCollector::instance().addUIData(make<WeaponPackageData>(nextPackIndex));
}

// Returns the id of the weapon to take in hand after the change, or 0 if the change is refused. A
// missing package and an already used weapon are reported to the player; choosing the current
// package is ignored silently.
int32_t QMBattleLocalCharacter::canChangePackgeTo(int32_t index) {
    enum Tip : int32_t { WEAPON_USED = 1, NO_PACKAGE = 2 };
    const auto refuse = [](Tip tip) {
        QMUIDataCollector::instance().addUIData(make<ShowSwapPkTipData>(tip));
        return 0;
    };
    const Ref<PackageVO> package = weaponPackages.getValue(toText(index));
    if (!package) return refuse(NO_PACKAGE);
    if (_isWeaponUsed) return refuse(WEAPON_USED);
    if (index == _currentWeaponPacIndex) return 0;
    // In melee battles guns are passed over, so the melee weapon is chosen even if the package
    // contains a gun.
    if (QMBattle::battleType() != QMBattle::BATTLE_MELEE)
        for (const Ref<WeaponVO>& weapon : {package->primaryWeapon, package->secondaryWeapon})
            if (weapon) return weapon->id;
    return package->meleeWeapon->id;
}

void QMBattleLocalCharacter::proposeChangeWeaponPack(int32_t packIndex) {
    const int32_t weapon = canChangePackgeTo(packIndex);
    if (weapon <= 0) return;
    BattleChangePackage request;
    request.pk = packIndex;
    request.wp = weapon;
    // The change is sent and then carried out locally at once, without waiting for an answer.
    QMNetDataCollector::instance().addNetData(make<BtlChgPkgData>(request.encode()));
    // The package must change before the weapon, because the weapon id was chosen from the new
    // package.
    changePack(_currentWeaponPacIndex, packIndex);
    changeWeapon(weapon);
}

// --- Changing the weapon -----------------------------------------------------------------------------------------

void QMBattleLocalCharacter::proposeChangeWeapon(int32_t weaponId) {
    BattleChangeWeapon request;
    request.pk = _currentWeaponPacIndex;
    request.wp = weaponId;
    QMNetDataCollector::instance().addNetData(make<BtlChgWpData>(request.encode()));
    changeWeapon(weaponId);
}

void QMBattleLocalCharacter::proposeChangeWeaponIndex(int32_t weaponIndex) {
    if (isEvil()) return;
    // With empty hands, the search for a neighbour starts at the primary slot.
    const int32_t current = currentWeapon ? getWeaponIndexById(currentWeapon->vo()->id) : PACKAGE_SLOT_PRIMARY;
    // 1 and 2 mean the previous and the next weapon; other values are slots. The `else` keeps a
    // slot returned by the first search from being taken for the command 2.
    if (weaponIndex == 1) weaponIndex = neighbour(current, -1);
    else if (weaponIndex == 2) weaponIndex = neighbour(current, 1);
    proposeChangeWeaponSlot(weaponIndex);
}

void QMBattleLocalCharacter::proposeChangeWeaponSlot(int32_t slot) {
    if (isEvil()) return;
    const Ref<QMBattleWeapon> weapon = getWeapon(slot);
    if (!weapon || weapon == currentWeapon) return;
    const int32_t id = weapon->vo()->id;
    // With a known battle type the change is also sent to the network. Otherwise it stays local
    // and uses package 1.
    if (QMBattle::battleType() > QMBattle::BATTLE_UNKNOWN) return proposeChangeWeapon(id);
    changePack(_currentWeaponPacIndex, 1);
    changeWeapon(id);
}

// Ignores the call for dead or evil characters, but throws for an id that has no slot. If the
// weapon is already in hand, it isn't deployed again, though ammunition and ring are still
// refreshed.
void QMBattleLocalCharacter::changeWeapon(int32_t weaponID) {
    if (hp <= 0 || isEvil()) return;
    const int32_t slot = getWeaponIndexById(weaponID);
    if (slot < 0) throw Error("change to a unkown weapon! wid: " + toText(weaponID));
    if (const Ref<QMBattleWeapon> weapon = getWeapon(slot); weapon != currentWeapon) takeInHand(weapon);
    showAmmo(weaponID);
    showRing(slot);
    QMBattleCharacter::changeWeapon(weaponID);
}

void QMBattleLocalCharacter::takeInHand(const Ref<QMBattleWeapon>& weapon) {
    if (currentWeapon) {
        currentWeapon->deactive();
        const int32_t old = currentWeapon->vo()->id;
        // Remembers the slot to return to. Replacing a weapon by another of the same id, such as a
        // new grenade, keeps the earlier slot.
        if (old != weapon->vo()->id) _lastWeapon = getWeaponIndexById(old);
    }
    startIdle();
    currentWeapon = weapon;
    resetWeaponSpecialAbilityStat();
    weapon->active();
    setState(STATE_DEPLOY);
    // A reload begun with the previous weapon must not carry over to the new one.
    isReloading = false;
}

void QMBattleLocalCharacter::showAmmo(int32_t weaponID) const {
    auto ammo = make<ShowAmmoWeaponData>(weaponID);
    const auto idAt = [this](int32_t slot) {
        const Ref<QMBattleWeapon> weapon = getWeapon(slot);
        return weapon ? weapon->vo()->id : 0;
    };
    // For a throwable, the display gets the ids of all three throwable slots, with 0 for an empty
    // one, and the id of the chosen weapon.
    if (std::ranges::find(THROWABLE_SLOTS, getWeaponIndexById(weaponID)) != std::end(THROWABLE_SLOTS))
        ammo = make<ShowAmmoWeaponData>(idAt(PACKAGE_SLOT_GRENADE), idAt(PACKAGE_SLOT_FLASH), idAt(PACKAGE_SLOT_SMOKE),
                                        weaponID);
    QMUIDataCollector::instance().addUIData(ammo);
}

// Stores the slots around the new weapon and sends them to the renderer. If there is no other
// weapon, all three values are the same slot.
void QMBattleLocalCharacter::showRing(int32_t slot) {
    curWeaponIndex = slot;
    nextWeaponIndex = neighbour(slot, 1);
    preWeaponIndex = neighbour(slot, -1);
    QMThreadProxy::instance().logicThread()->addOneRenderCtrlCmd(make<RenderCtrlCmd>(
        RenderCtrlCmd::TYPE_WEAPON_CHANGE_DATA,
        Value::record(
            {{"preweapon", preWeaponIndex}, {"curweapon", curWeaponIndex}, {"nextweapon", nextWeaponIndex}})));
}

void QMBattleLocalCharacter::proposeDiscardWeapon() {
    QMBattleWeaponController& weapons = *QMBattle::getInstance()->weaponController;
    const Ref<QMDiscardedWeapon> other = weapons.getPickableWeapon();
    // With a weapon available to pick up, its id is passed along with the discard.
    if (other) weapons.discardWp(true, other->id);
    else weapons.discardWp(false);
}

} // namespace qm
