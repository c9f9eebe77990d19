/*
 * Compares two rooms by one column, then by id. A three-way comparison yields equal for rooms that
 * tie and for the number column, and the call operator then decides by id, so rooms with different
 * ids get a fixed order.
 */
#include "mvc/ui/hall/RoomOrder.h"

#include "config/MapConfig.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"

#include <compare>
#include <tuple>

namespace qm {

static std::strong_ordering compare(RoomOrder::Column column, const RoomVO& a, const RoomVO& b) {
    const auto by = [&](auto key) { return key(a) <=> key(b); };
    switch (column) {
    case RoomOrder::NAME: return by([](const RoomVO& room) { return room.name; });
    case RoomOrder::MODE:
        return by([](const RoomVO& room) {
            return std::tuple(RoomSetVO::weaponIdByModeId(room.mode->modeId), room.mode->modeIndex());
        });
    case RoomOrder::MAP: // a map that the tables lack counts as the lowest
        return by([](const RoomVO& room) { return room.mode->map ? room.mode->map->id : -1; });
    // Full rooms count as higher than rooms with a free place, whatever their size: ascending, 3
    // of 8 comes before 7 of 8, and both before 4 of 4.
    case RoomOrder::PLAYERS:
        return by([](const RoomVO& room) {
            const RoomSetVO& settings = *room.mode;
            return std::tuple(settings.currentPlayerNum == settings.playerNum, settings.currentPlayerNum);
        });
    case RoomOrder::STATE: return by([](const RoomVO& room) { return room.mode->roomState; });
    default: return std::strong_ordering::equal;
    }
}

bool RoomOrder::operator()(const RoomVO& a, const RoomVO& b) const {
    if (const auto order = compare(column, a, b); order != 0) return descending ? order > 0 : order < 0;
    // Descending reverses the ids only for these two columns; elsewhere tied rooms stay in
    // ascending id order.
    const bool numbersToo = column == NUMBER || column == MODE;
    return descending && numbersToo ? a.id > b.id : a.id < b.id;
}

} // namespace qm
