/*
 * Copies the bomb's state, place, holder and the two sites from a status report into the render
 * side's object, overwriting the previous report.
 */
#include "battle/render/model/QMRenderBomb.h"

#include "battle/protocol/frame/StatusData.h"

namespace qm {

void QMRenderBomb::decode(const BombStatusData& data) {
    state = data.state;
    x = data.x, y = data.y, z = data.z;
    holder = data.holder;
    siteA = {double(data.ax), double(data.ay), double(data.az)};
    siteB = {double(data.bx), double(data.by), double(data.bz)};
}

} // namespace qm
