#pragma once

namespace qm {

class RoomVO;

/// Sorts a hall's rooms by a column, and rooms that are equal in it by their number.
struct RoomOrder {
    enum Column { NUMBER, NAME, MODE, MAP, PLAYERS, STATE, COLUMNS };
    Column column;
    bool descending;

    bool operator()(const RoomVO& a, const RoomVO& b) const; // a comes first
};

} // namespace qm
