/*
 * Takes over the camera from a status report and projects points of the world with it.
 */
#include "battle/render/model/QMRenderCamera.h"

#include "battle/protocol/frame/StatusData.h"

namespace qm {

Vector3 QMRenderCamera::projectGlobal(const Vector3& point) const {
    const double halfWidth = viewWidth * 0.5, halfHeight = viewHeight * 0.5;
    // The focal length in pixels follows from the half diagonal: 800 by 600 gives 500, and with a
    // `fov` of 90 degrees the tangent is 1, so 500.
    const double focal = std::hypot(halfWidth, halfHeight) / std::tan(fov * 0.5);
    const Vector3 local = globalToLocal(point);
    return {local.x * focal / local.z + halfWidth, local.y * focal / local.z + halfHeight, local.z};
}

void QMRenderCamera::decode(const CameraStatusData& data) {
    cameraType = data.cameraType;
    x = data.x, y = data.y, z = data.z;
    hoverTagetBId = data.hoverTagetBId;
    const auto& t = data.trm;
    trm = {t[0], t[1], t[2], t[3], t[4], t[5], t[6], t[7], t[8], t[9], t[10], t[11]};
    viewWidth = data.viewWidth, viewHeight = data.viewHeight;
    fov = data.fov;
}

} // namespace qm
