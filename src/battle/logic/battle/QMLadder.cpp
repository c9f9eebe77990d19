/*
 * Runs the common setup and only then stores the ladder record, so code inside init() can't rely
 * on it yet.
 */
#include "battle/logic/battle/QMLadder.h"

#include "mvc/vo/ladder/LadderBattleVO.h"

namespace qm {

QMLadder::QMLadder() = default;
QMLadder::~QMLadder() = default;

void QMLadder::initLadder(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                          const Ref<ToolConfig>& userToolData, const Ref<LadderBattleVO>& ladder) {
    init(room, players, userToolData);
    this->ladder = ladder;
}

} // namespace qm
