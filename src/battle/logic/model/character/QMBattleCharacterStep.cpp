// A character's update, with its abilities, weapons and buffs.
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMoveAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattleEvilAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/buff/QMBattleBuff.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/weapon/local/QMBattleLocalThrowingWeapon.h"
#include "battle/logic/QMBattle.h"
#include "config/AbilityConfig.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "platform/scene/Node3D.h"

namespace qm {

// Runs one step in a fixed order. Models and animations are checked first, because the animation,
// state and animator steps work on them; direction and sight are refreshed before the abilities
// and the weapon run. Buffs come after both, so what a buff changes here reaches them in the next
// step.
void QMBattleCharacter::update(double deltaTime) {
    checkAndInitModels(playerBattleInfo());
    checkAndInitAnimations();
    updateAnimation();
    direction = getDirection();
    updateSight();
    updateState(deltaTime);
    updateAnimator();
    updateLowerAnimator();
    updateAbilities(deltaTime);
    updateWeapon(deltaTime);
    updateBuff(deltaTime);
    updatePlugin(deltaTime);
    updateVisible();
}

// --- Abilities ---------------------------------------------------------------------------------------------------

void QMBattleCharacter::initAbilities() {
    // These two are kept outside _abilities, so turn, updateAbilities and deactiveAbilities do not
    // reach them.
    pveAbility = make<QMBattlePveAbility>();
    pveAbility->init();
    evilAbility = make<QMBattleEvilAbility>();
    evilAbility->init();
    // Empties the member first and disposes a detached list, so a dispose that touches _abilities
    // cannot disturb the loop. _move refers to one of the old abilities and has to go with them.
    for (const Ref<QMBattleCharacterAbility>& ability : std::exchange(_abilities, {})) ability->dispose();
    _move = {};

    // An evil character takes its rows under the id of its evilVO, which must therefore be set
    // before this runs.
    const int32_t role = isEvil() ? evilVO->id : characterVO->id;
    for (const Ref<AbilityVO>& row : AbilityConfig::instance().props.getValue(toText(role)).items())
        if (std::find(banAbilities.begin(), banAbilities.end(), row->id) == banAbilities.end()) createAbility(row);
    // A second pass, so that an ability's init can already look up those created after it.
    for (const Ref<QMBattleCharacterAbility>& ability : _abilities) ability->init();
}

// Returns empty if no ability can be made for the row. Calling init is left to the caller;
// initAbilities does so once its list is complete.
Ref<QMBattleCharacterAbility> QMBattleCharacter::createAbility(const Ref<AbilityVO>& abilityVO) {
    Ref<QMBattleCharacterAbility> ability = QMBattleCharacterAbility::create(abilityVO, Ref(this));
    if (!ability) return {};
    // Keeps names and ids unique in the list, since the lookups below return the first match. With
    // A/1 and B/2 in the list, a new A/2 replaces both.
    std::erase_if(_abilities,
                  [&](const auto& other) { return other->name == ability->name || other->id == ability->id; });
    _abilities.push_back(ability);
    if (ability->name == QMBattleCharacterAbility::MOVE) _move = ability.as<QMBattleCharacterMoveAbility>();
    return ability;
}

// Empty if the character lacks the ability, for instance because its row was in banAbilities.
Ref<QMBattleCharacterAbility> QMBattleCharacter::getAbilityByName(const std::string& name) const {
    for (const Ref<QMBattleCharacterAbility>& ability : _abilities)
        if (ability->name == name) return ability;
    return {};
}

Ref<QMBattleCharacterAbility> QMBattleCharacter::getAbilityByID(int32_t id) const {
    for (const Ref<QMBattleCharacterAbility>& ability : _abilities)
        if (ability->id == id) return ability;
    return {};
}

/// Calls `f` for each element of a list, although `f` may add or remove elements.
template <class T, class F>
static void eachOf(const std::vector<Ref<T>>& list, const F& f) {
    // The size is read again in each round, so elements that `f` appends get their call in the
    // same pass.
    for (size_t i = 0; i < list.size(); ++i) {
        // A counted copy, which keeps the element alive while `f` runs even if `f` takes it off
        // the list.
        const Ref<T> one = list[i];
        f(*one);
        // If b of a, b, c is removed during its own call, index 1 now holds c; stepping back
        // before the ++ visits c instead of skipping it. At index 0 the unsigned value wraps, and
        // the ++ brings it back to 0.
        if (i < list.size() && list[i] != one) --i; // the element was removed
    }
}

void QMBattleCharacter::turn(bool on, const std::string& action) {
    eachOf(_abilities, [&](QMBattleCharacterAbility& ability) { ability.turn(on, action); });
}

void QMBattleCharacter::turnAction(bool on, const std::string& action) {
    turn(on, action);
    // The copy keeps this weapon alive if its turn replaces currentWeapon.
    if (const Ref<QMBattleWeapon> weapon = currentWeapon) weapon->turn(on, action);
}

// Turns the normal action on for the abilities and the weapon, and leaves it on; ending it takes a
// separate call with false.
void QMBattleCharacter::proposeShot() {
    debugLine("proposeShot");
    turnAction(true, ActionConstants::ACTION_NORMAL);
}

void QMBattleCharacter::updateAbilities(double deltaTime) {
    eachOf(_abilities, [&](QMBattleCharacterAbility& ability) { ability.update(deltaTime); });
}

void QMBattleCharacter::deactiveAbilities() {
    eachOf(_abilities, [](QMBattleCharacterAbility& ability) { ability.deactive(); });
}

void QMBattleCharacter::disposeAbilities() {
    if (pveAbility) pveAbility->dispose();
    pveAbility = {};
    evilAbility = {};
    for (const Ref<QMBattleCharacterAbility>& ability : std::exchange(_abilities, {})) ability->dispose();
    _move = {};
}

// --- Weapons -----------------------------------------------------------------------------------------------------

void QMBattleCharacter::initWeapons(const Ref<PlayerBattleVO>& playerBattleVO) {
    weaponPackages = playerBattleVO->packages;
}

// Tells the mode about the change and hides the first-person models unless this character is being
// followed. It does not set currentWeapon itself.
void QMBattleCharacter::changeWeapon(int32_t weaponID) {
    const Ref<QMBattleModeController>& modes = QMBattle::getInstance()->modeController;
    if (modes && modes->mode) modes->mode->handleChangeWeapon(Ref(this), weaponID);
    if (isFollowed()) return;
    if (fpModel) fpModel->visible = false;
    if (currentWeapon && currentWeapon->fpModel) currentWeapon->fpModel->visible = false;
}

// Searches the current package alone. The result is -1 both for an unknown package and for a
// weapon that is not in it; slots may be empty, hence the null check.
int32_t QMBattleCharacter::getWeaponIndexById(int32_t wId) const {
    const auto slots = weaponList.find(curWeaponPacIndex());
    if (slots == weaponList.end()) return -1;
    for (const auto& [slot, weapon] : slots->second)
        if (weapon && weapon->vo()->id == wId) return slot;
    return -1;
}

// Points at the package's own field, so that the caller can replace the weapon in place; null for
// slots that hold no throwable.
Ref<WeaponVO>* QMBattleCharacter::throwableOf(PackageVO& package, int32_t slot) {
    switch (slot) {
    case PACKAGE_SLOT_GRENADE: return &package.grenade;
    case PACKAGE_SLOT_FLASH: return &package.flashBomb;
    case PACKAGE_SLOT_SMOKE: return &package.somkeBomb;
    default: return nullptr;
    }
}

void QMBattleCharacter::addWeaponClipCapacity(int32_t slot, int32_t n) {
    for (auto& [index, capacities] : weaponClipCapacity) {
        const Ref<PackageVO> package = weaponPackages.getValue(toText(index));
        Ref<WeaponVO>* throwable = package ? throwableOf(*package, slot) : nullptr;
        if (throwable && !capacities.contains(slot)) {
            *throwable = castTo<WeaponVO>(PropConfig::instance().getCommodity(PropIDConstants::QM_BOMB));
            weaponList[index][PACKAGE_SLOT_GRENADE] = QMBattleLocalThrowingWeapon::create(*throwable, Ref(this));
        }
        // Both tables grow by the same `n`. This has to follow the check above, because the
        // addition creates the entry that the check looks for.
        capacities[slot] += n;
        weaponClipNumber[index][slot] += n;
    }
}

void QMBattleCharacter::updateSight() {
    if (currentWeapon) currentWeapon->postureExpand(currentWeapon->posture());
}

void QMBattleCharacter::updateWeapon(double deltaTime) {
    // currentWeapon is read again for the animation, because the update may have replaced or
    // cleared it.
    if (const Ref<QMBattleWeapon> weapon = currentWeapon) weapon->update(deltaTime);
    if (const Ref<QMBattleWeapon> weapon = currentWeapon) weapon->updateAnimation();
}

// --- Buffs -------------------------------------------------------------------------------------------------------

void QMBattleCharacter::addBuff(const Ref<QMBattleBuff>& buff) {
    if (std::find(buffs.begin(), buffs.end(), buff) != buffs.end()) return buff->refresh();
    // Listed before it is activated, so that a buff which ends itself in active() is found by
    // removeBuff.
    buffs.push_back(buff);
    buff->active();
}

void QMBattleCharacter::removeBuff(const Ref<QMBattleBuff>& buff) {
    const Ref<QMBattleBuff> kept = buff; // the argument may be a reference into the list
    // Erased before deactive(), so a nested removal of the same buff finds nothing and deactive()
    // is not run twice. A buff that is not listed is ignored.
    if (std::erase(buffs, kept)) kept->deactive();
}

void QMBattleCharacter::updateBuff(double deltaTime) {
    eachOf(buffs, [&](QMBattleBuff& buff) { buff.update(deltaTime); });
}

} // namespace qm
