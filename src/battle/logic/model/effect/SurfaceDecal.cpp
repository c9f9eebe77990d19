/*
 * Lays a picture on a surface: lay() starts the effect's clock, fits the plane to the point and
 * normal and shows it, and stains add a lift of their own.
 */
#include "battle/logic/model/effect/SurfaceDecal.h"

#include "platform/core/Numbers.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Material.h"
#include "platform/services/Random.h"

namespace qm {

SurfaceDecal::SurfaceDecal(double size, const Ref<Material>& material)
    : material(material), plane(make<Plane>(size, size)) {
    plane->setMaterial(material);
}

void SurfaceDecal::lay(const Vector3& point, const Vector3& normal, double currentTime) {
    startClock(currentTime);
    layOnSurface(*plane, point, normal);
    show(plane);
}

void SurfaceDecal::stop() { hide(plane); }

// Once the counter passes 2.1, this stain keeps that height but the counter drops to 0.05, so the
// next one gets 0.1.
static double nextLift(double& zOffset) {
    const double lift = zOffset += 0.05;
    if (zOffset > 2.1) zOffset = 0.05;
    return lift;
}

StainDecal::StainDecal(double size, const Ref<Material>& material, const char* colour, double& zOffset)
    : SurfaceDecal(size, material), zos(nextLift(zOffset)) {
    tint(*material, toUint32(std::string_view(colour)));
}

size_t StainDecal::randomPicture() { return toUint32(Random::random() * 4); }

void StainDecal::active(double px, double py, double pz, double nx, double ny, double nz, double currentTime) {
    lay({px, py, pz}, {nx, ny, nz}, currentTime);
    // Must follow lay(), which places the plane afresh; otherwise the lift would be lost.
    plane->z += zos;
    material->alpha = 0;
}

} // namespace qm
