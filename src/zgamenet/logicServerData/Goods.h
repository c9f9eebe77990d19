#pragma once
#include "platform/data/Record.h"

#include <cmath>

// What the server tells of the player's goods, inside messages of many families. An end time of -1 never passes.
namespace qm {

/// A weapon.
struct WeaponInfo : Record {
    int32_t id = 0;  // goods id
    int32_t njd = 0; // durability
    double st = NAN; // start time
    double et = NAN; // end time
    RECORD(WeaponInfo, (Record), (id, njd, st, et))
};

/// A stack of items or materials.
struct PropsInfo : Record {
    int32_t id = 0;  // goods id
    int32_t num = 0; // count
    RECORD(PropsInfo, (Record), (id, num))
};

/// A character, an infection-mode character or equipment.
struct EquipmentInfo : Record {
    int32_t id = 0;  // goods id
    int32_t tp = 0;  // goods type: 16 a character, 18 an infection-mode character
    int32_t ie = 0;  // 1: worn, or the character in use
    double st = NAN; // start time
    double et = NAN; // end time
    RECORD(EquipmentInfo, (Record), (id, tp, ie, st, et))
};

/// The state of one weapon package.
struct PackInfo : Record {
    bool io = false; // open for use
    double et = NAN; // end time
    RECORD(PackInfo, (Record), (io, et))
};

} // namespace qm
