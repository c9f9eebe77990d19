#pragma once
#include "battle/render/model/QMRenderObject.h"

namespace qm {

/// A monster of a survival battle.
struct QMRenderMonster : QMRenderObject {
    int32_t bID = 0;    // 0: no monster uses this object, so the next new one can take it
    bool alive = false; // named in the logic worker's latest report
};

} // namespace qm
