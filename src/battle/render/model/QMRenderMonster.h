#pragma once
#include "battle/render/model/QMRenderObject.h"

namespace qm {

/// A monster of a survival battle.
struct QMRenderMonster : QMRenderObject {
    int32_t bID = 0;    // 0 while it waits to be used again
    bool alive = false; // the latest report names it
};

} // namespace qm
