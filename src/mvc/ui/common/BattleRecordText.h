#pragma once
#include <cstdint>
#include <string>

namespace qm {

struct BattleRecord;

/// One of a player's recent battles in words. For an unknown kind of battle, name and outcome are empty.
struct BattleRecordText {
    explicit BattleRecordText(const BattleRecord& battle);

    std::string mode, kills, result, outcome;
    uint32_t colour = 0xFFFFFF; // of the outcome
};

} // namespace qm
