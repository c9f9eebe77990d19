#pragma once

namespace qm {

class RoomVO;

/// How a hall's rooms are sorted by a column. No two rooms are equal: those that the column doesn't part go by number.
struct RoomOrder {
    enum Column { NUMBER, NAME, MODE, MAP, PLAYERS, STATE, COLUMNS };
    Column column;
    bool descending;

    bool operator()(const RoomVO& a, const RoomVO& b) const; // a comes first
};

} // namespace qm
