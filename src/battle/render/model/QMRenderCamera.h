#pragma once
#include "battle/render/model/QMRenderObject.h"
#include "platform/scene/Transform.h"

namespace qm {

struct CameraStatusData;

/// The battle's camera, by which the HUD finds where a point of the world is on the screen.
struct QMRenderCamera : QMRenderObject {
    static constexpr int32_t FIRST_PERSON = 1, HOVER = 2;
    int32_t cameraType = FIRST_PERSON;
    int32_t hoverTagetBId = 0; // battle id of the player whom the camera follows; 0: none
    int32_t viewWidth = 0, viewHeight = 0;
    double fov = 0; // radians, across the view's diagonal
    Transform trm;  // from the world to the camera

    Vector3 globalToLocal(const Vector3& point) const { return trm.point(point); }
    /// Projects a point of the world onto the screen, in pixels; z is the depth, below 0 behind the camera.
    Vector3 projectGlobal(const Vector3& point) const;

    void decode(const CameraStatusData& data);
};

} // namespace qm
