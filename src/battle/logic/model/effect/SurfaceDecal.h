#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class Plane;

namespace qm {

/// A picture that lies on a wall or the ground for a while. The first step after `lay` sees its material as it was.
class SurfaceDecal : public PooledEffect {
public:
    void stop();

protected:
    SurfaceDecal(double size, const Ref<Material>& material);
    void lay(const Vector3& point, const Vector3& normal, double currentTime);

    const Ref<Material> material;
    const Ref<Plane> plane;
};

/// A blood stain. Each picture lies at a height of its own, so that overlapping stains don't flicker.
class StainDecal : public SurfaceDecal {
public:
    void active(double px, double py, double pz, double nx, double ny, double nz, double currentTime);

protected:
    /// `zOffset` is the count of its kind.
    StainDecal(double size, const Ref<Material>& material, const char* colour, double& zOffset);
    static size_t randomPicture(); // of four

private:
    const double zos; // height above the surface
};

} // namespace qm
