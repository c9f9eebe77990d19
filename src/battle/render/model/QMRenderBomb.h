#pragma once
#include "battle/render/model/QMRenderObject.h"

namespace qm {

struct BombStatusData;

/// The bomb of the bomb mode.
struct QMRenderBomb : QMRenderObject {
    static constexpr int32_t STATE_INVALID = 0, STATE_HELD = 1, STATE_DISCARDED = 2, STATE_PLANTED = 3,
                             STATE_REMOVING = 4, STATE_REMOVED = 5, STATE_EXPLODING = 6;
    int32_t state = STATE_INVALID;
    int32_t holder = 0; // battle id of the player who carries the bomb
    Vector3 siteA, siteB;

    void decode(const BombStatusData& data);
};

} // namespace qm
