/*
 * Holds the view's settings and passes the collecting and writing of draw calls on to its
 * `DrawList`. `buildDrawUnits` must run before `writeDrawData`, which otherwise has nothing to
 * write.
 */
#include "platform/scene/Camera.h"

#include "platform/scene/DrawList.h"
#include "platform/scene/Skin.h"

Camera::Camera() : list_(std::make_unique<DrawList>()) {}
Camera::~Camera() = default;

Ref<Node3D> Camera::copy() const {
    Ref<Camera> other = make<Camera>();
    static_cast<Pose&>(*other) = *this;
    other->name = name, other->visible = visible;
    other->near = near, other->far = far, other->fov = fov, other->orthographic = orthographic;
    other->viewWidth = viewWidth, other->viewHeight = viewHeight;
    other->lightLevel = lightLevel, other->particleEffectLevel = particleEffectLevel, other->constrained = constrained;
    return other;
}

void Camera::lookAt(double toX, double toY, double toZ) {
    Vector3 ahead = Vector3{toX - x, toY - y, toZ - z}.normalised();
    // A target at the camera's own place gives no direction, so the rotation stays as it is.
    if (ahead == Vector3{}) return;
    rotationX = -std::acos(std::clamp(ahead.z, -1.0, 1.0));
    rotationY = 0;
    // Straight up or down, any turn would do, so the old one is kept.
    if (ahead.x != 0 || ahead.y != 0) rotationZ = std::atan2(-ahead.x, ahead.y);
}

// For 800 x 600 and a `fov` of π/2: hypot(400, 300) / tan(π/4) = 500.
double Camera::focalLength() const { return std::hypot(viewWidth / 2, viewHeight / 2) / std::tan(fov / 2); }

bool Camera::projectionCalculated() const { return calculated_ == projection(); }

void Camera::resetProjection() { calculated_ = {}; }

void Camera::buildDrawUnits() {
    calculated_ = projection();
    Node3D& all = top();
    // Must come before the build, which reads the nodes' transforms.
    updateAttachPoints(all);
    list_->build(*this, all);
}

void Camera::clearRender() { list_->clear(); }

void Camera::writeDrawData(ByteArray& bytes) { list_->write(bytes); }
