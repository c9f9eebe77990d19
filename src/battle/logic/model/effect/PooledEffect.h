#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <string>

class Material;
class Node3D;
class TextureRef;

namespace qm {

/// A short visual effect in the battle's scene. Effects are created once and reused; showing an effect that hasn't
/// ended starts it anew. `currentTime` is always the logic worker's clock in milliseconds.
class PooledEffect : public Object {
public:
    bool isActive() const { return active_; }

protected:
    void startClock(double currentTime);
    /// Updates `elapsed` and returns the seconds since the last step.
    double stepClock(double currentTime);
    void show(const Ref<Node3D>& node); // adds the node to the world and makes the effect active
    void hide(const Ref<Node3D>& node); // removes the node and makes the effect inactive

    double elapsed = 0; // milliseconds since the start

private:
    double startTime_ = 0;
    bool active_ = false;
};

/// The effect texture with this name; null if there is none.
Ref<TextureRef> effectTexture(const std::string& name);
/// A material for effects. It is rendered only in the transparent pass, and slightly nearer to the camera, so that a
/// wall doesn't hide the effects on it.
Ref<Material> effectMaterial(const Ref<TextureRef>& texture);
/// Sets the colour (0xRRGGBB) by which the material's texture is multiplied.
void tint(Material& material, uint32_t colour, double alpha = 1);
/// Lays a flat node on a surface, one unit above it.
void layOnSurface(Node3D& node, const Vector3& point, const Vector3& normal);

} // namespace qm
