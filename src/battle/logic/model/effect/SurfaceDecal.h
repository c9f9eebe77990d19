#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class Plane;

namespace qm {

/// A picture that lies on a wall or the ground for a while.
class SurfaceDecal : public PooledEffect {
public:
    void stop();

protected:
    SurfaceDecal(double size, const Ref<Material>& material);
    void lay(const Vector3& point, const Vector3& normal, double currentTime);

    const Ref<Material> material;
    const Ref<Plane> plane;
};

/// A stain. Stains lie at different heights, so that overlapping ones don't flicker.
class StainDecal : public SurfaceDecal {
public:
    void active(double px, double py, double pz, double nx, double ny, double nz, double currentTime);

protected:
    /// `zOffset`: the height of the last stain of this kind; it is increased for the new stain.
    StainDecal(double size, const Ref<Material>& material, const char* colour, double& zOffset);
    static size_t randomPicture(); // index of one of four pictures

private:
    const double zos; // height above the surface
};

} // namespace qm
