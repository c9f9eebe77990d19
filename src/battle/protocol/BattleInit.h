#pragma once
#include "platform/data/HashMap.h"

#include <optional>

namespace qm {

class LadderBattleVO;
class PlayerBattleVO;
class RoomVO;
class ToolConfig;

/// All that a battle begins with, as it travels to the logic worker.
struct BattleInit {
    int32_t initType = 0; // of `BattleInitData`
    Ref<RoomVO> room;
    HashMap<Ref<PlayerBattleVO>> players; // by battle id
    Ref<ToolConfig> userToolData;
    std::optional<int32_t> challenge; // its stage
    Ref<LadderBattleVO> ladder;       // or none

    Ref<ByteArray> encode() const;
    static BattleInit decode(ByteArray& bytes); // from their beginning
};

} // namespace qm
