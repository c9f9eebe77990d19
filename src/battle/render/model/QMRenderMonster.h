#pragma once
#include "battle/render/model/QMRenderObject.h"

namespace qm {

/// A monster of a survival battle.
struct QMRenderMonster : QMRenderObject {
    int32_t bID = 0;    // 0 while the object is free for another monster
    bool alive = false; // named in the logic worker's latest report
};

} // namespace qm
