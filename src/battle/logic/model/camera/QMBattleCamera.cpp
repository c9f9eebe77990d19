/*
 * Sets up the scene camera and derives its field of view from a base angle, a view level and the
 * factor `sFov`. `init` must come before changes of resolution, angle or quality, which use the
 * camera unchecked.
 */
#include "battle/logic/model/camera/QMBattleCamera.h"

#include "battle/logic/util/GeometryUtil.h"
#include "config/ToolConfig.h"
#include "hub/QMGameEngine.h"
#include "platform/scene/Camera.h"

namespace qm {

void QMBattleCamera::init(const Ref<ToolConfig>& config) {
    _camera = make<Camera>();
    _camera->near = 1;
    _camera->far = 20000;
    resetResolution(0, 800, 600);
    // Makes the view horizontal: `getDirection` then gives a z of 0.
    _camera->rotationX = -std::numbers::pi / 2;
    setQuality(config->quality);
}

void QMBattleCamera::dispose() { _camera = {}; }

void QMBattleCamera::resetResolution(int32_t viewLevel, double width, double height) {
    _camera->viewWidth = width;
    _camera->viewHeight = height;
    // Other levels become 0, which keeps the table index in range.
    _viewLevel = viewLevel >= 0 && viewLevel <= 2 ? viewLevel : 0;
    applyFov();
    debugLine("reset resolution: " + toText(width) + " " + toText(height) + " " + toText(viewLevel) + " " +
              toText(_camera->fov) + " sFov: " + toText(sFov));
}

double QMBattleCamera::fovOfLevel() const {
    constexpr double narrowing[] = {1, 0.8, 0.6};
    // At 90 degrees, level 2 divides the tangent 1 by 0.6, which gives about 118 degrees.
    return 2 * std::atan(std::tan(GeometryUtil::toRad(_fov) / 2) / narrowing[_viewLevel]);
}

void QMBattleCamera::applyFov() {
    defaultFov = fovOfLevel();
    _camera->fov = defaultFov * sFov;
    _camera->clearRender();
    _camera->resetProjection();
}

void QMBattleCamera::setFov(double degrees) {
    _fov = degrees;
    applyFov();
}

void QMBattleCamera::resetFov() {
    // Leaves out `sFov` until `applyFov` runs again.
    if (_camera) _camera->fov = defaultFov;
}

void QMBattleCamera::onReize() {
    if (_camera) _camera->resetProjection();
}

void QMBattleCamera::setQuality(int32_t quality) {
    // Values outside 0 to 2 keep the current levels.
    if (quality >= 0 && quality <= 2) _camera->lightLevel = _camera->particleEffectLevel = quality;
    _camera->constrained = QMGameEngine::s().isConstrained == 2;
}

void QMBattleCamera::getDirection(Vector3& direction) const {
    // Without a camera all three components become NaN.
    const double pitch = _camera ? _camera->rotationX : NAN, yaw = _camera ? _camera->rotationZ : NAN;
    direction = {std::sin(pitch) * std::sin(yaw), -std::sin(pitch) * std::cos(yaw), std::cos(pitch)};
}

} // namespace qm
