#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

namespace qm {

/// What a participant brings into a ladder match.
class LadderBattleVO : public BattlePart<LadderBattleVO> {
public:
    int32_t fleeTimes = 0;            // ladder matches left early so far
    int32_t matchType = 0;            // 0 single, 1 team
    double startTime = 0;             // server time in ms
    int32_t killCnt = 0, deadCnt = 0; // to go on from

    void layout(ByteForm& form);
};

} // namespace qm
