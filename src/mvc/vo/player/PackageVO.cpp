/*
 * Keeps the weapons of a package in one slot per kind and codes them as ids. New weapons find
 * their slot through slotOf, while coding, copying and clearing go through the `slots` table,
 * whose order is therefore part of the coded form.
 */
#include "mvc/vo/player/PackageVO.h"

#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

namespace {
/// In coded order; the first five are the battle's weapon indexes.
constexpr Ref<WeaponVO> PackageVO::* slots[] = {
    &PackageVO::primaryWeapon, &PackageVO::secondaryWeapon, &PackageVO::meleeWeapon, &PackageVO::grenade,
    &PackageVO::bomb,          &PackageVO::flashBomb,       &PackageVO::somkeBomb};
} // namespace

PackageVO::Slot PackageVO::slotOf(const WeaponVO& weapon) {
    switch (weapon.weaponType()) {
    case 1: return &PackageVO::primaryWeapon;
    case 2: return &PackageVO::secondaryWeapon;
    case 3: return &PackageVO::meleeWeapon;
    default: break;
    }
    // Thrown weapons share one weaponType, so the type tells their slots apart.
    switch (weapon.type) {
    case 7: return &PackageVO::grenade;
    case 8: return &PackageVO::flashBomb;
    case 9: return &PackageVO::somkeBomb;
    case 11: return &PackageVO::bomb;
    default: return nullptr;
    }
}

void PackageVO::valueOf(int32_t index, const Ref<WeaponVO>& weapon, bool setNull) {
    packageIndex = index;
    // The weapon is needed even for emptying, since its kind picks the slot; without one, only the
    // index changes.
    if (Slot slot = weapon ? slotOf(*weapon) : nullptr) this->*slot = setNull ? Ref<WeaponVO>() : weapon;
}
void PackageVO::valueOfServer(const Ref<WeaponVO>& weapon) { valueOf(packageIndex, weapon); }

void PackageVO::setNullByIndex(int32_t index) {
    if (index >= WeaponVO::PRIMARY_INDEX && index <= WeaponVO::C4_INDEX) this->*slots[index - 1] = nullptr;
}

// An `endTime` that is still NaN fails both comparisons, so an open package without an end time
// counts as timed out.
bool PackageVO::isTimeout() const { return !isOpen || !(endTime == -1 || endTime > QMGameEngine::getServerTime()); }
double PackageVO::getLastTime() const { return isOpen && endTime != -1 ? endTime - QMGameEngine::getServerTime() : -1; }

namespace {
Ref<WeaponVO> catalogued(int32_t id) {
    return id > 0 ? PropConfig::instance().weapons.getValue(toText(id)) : Ref<WeaponVO>();
}
} // namespace

Ref<PackageVO> PackageVO::clone() const {
    auto copy = make<PackageVO>();
    copy->packageIndex = packageIndex;
    // Weapons are looked up by id, so the original's durability doesn't come along.
    for (auto slot : slots)
        if (const Ref<WeaponVO>& weapon = this->*slot) (*copy).*slot = catalogued(weapon->id);
    return copy;
}

void PackageVO::layout(ByteForm& form) {
    form.i8(packageIndex);
    for (auto slot : slots) {
        Ref<WeaponVO>& weapon = this->*slot;
        // An empty slot is coded as 0, which catalogued turns back into null.
        int32_t id = weapon ? weapon->id : 0;
        form.i16(id);
        if (form.reading()) weapon = catalogued(id);
    }
    form.flag(isOpen).f32(endTime);
}

} // namespace qm
