#pragma once
#include "config/LanManager.h"
#include "platform/core/PerWorker.h"

namespace qm {

/// The two sizes of squads. Screens number them 0 and 1, messages 1 and 2, and the keys of their texts 1 and 0.
enum class SquadSize : int32_t { THREE = 0, SIX = 1 };

/// The number of a size in messages, also in those for clan rankings.
constexpr int32_t onWire(SquadSize size) { return static_cast<int32_t>(size) + 1; }
constexpr SquadSize squadSizeOf(int32_t onWire) { return onWire == 1 ? SquadSize::THREE : SquadSize::SIX; }
constexpr int32_t membersOf(SquadSize size) { return size == SquadSize::SIX ? 6 : 3; }
inline std::string nameOf(SquadSize size) {
    return lang(size == SquadSize::SIX ? "teamBattleMode0" : "teamBattleMode1");
}

/// The size of the player's squad, or of the squads that the hall offers him.
struct ChosenSquadSize {
    SquadSize type = SquadSize::THREE;
    static ChosenSquadSize& s() { return perWorker<ChosenSquadSize>(); }
};

} // namespace qm
