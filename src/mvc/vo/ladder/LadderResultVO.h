#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

namespace qm {

struct UserID;

/// What a ladder match did to a participant's ladder points.
class LadderResultVO : public BattlePart<LadderResultVO> {
public:
    int32_t preLadderScore = 0, deltaLadderScore = 0, maxLadderScore = 0;
    int32_t rank = 0;
    Ref<UserID> userId;

    void layout(ByteForm& form);
};

} // namespace qm
