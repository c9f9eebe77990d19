#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

namespace qm {

class WeaponVO;

/// A weapon package: what a character carries into battle, one weapon a slot.
class PackageVO : public BattlePart<PackageVO> {
public:
    int32_t packageIndex = 0; // 1 to 5
    Ref<WeaponVO> primaryWeapon, secondaryWeapon, meleeWeapon, grenade, bomb, flashBomb, somkeBomb;

    /// Puts a weapon into the slot of its kind, or empties that slot.
    void valueOf(int32_t index, const Ref<WeaponVO>& weapon, bool setNull = false);
    void valueOfServer(const Ref<WeaponVO>& weapon); // the index stays
    /// By the battle's weapon index: 1 primary, 2 secondary, 3 melee, 4 grenade, 5 bomb.
    void setNullByIndex(int32_t index);

    // --- Packages may be opened for a time -----------------------------------------------------------------------
    bool isOpen = false;
    double endTime = NAN; // server time in ms, -1 for never
    bool isTimeout() const;
    double getLastTime() const; // ms left, -1 when that means nothing

    /// A closed package with the catalogue's weapons of the same ids.
    Ref<PackageVO> clone() const;
    /// Carries the ids only: the reader takes the weapons of its own catalogue.
    void layout(ByteForm& form);

private:
    using Slot = Ref<WeaponVO> PackageVO::*;
    static Slot slotOf(const WeaponVO& weapon); // none for what is no weapon
};

} // namespace qm
