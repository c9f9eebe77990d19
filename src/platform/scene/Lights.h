#pragma once
#include "platform/scene/Node3D.h"

#include <cstdint>

// Lights affect only vertex-lit surfaces, and only while they are in the scene tree. Colours are 0xRRGGBB.

/// Light that is the same on every surface, whichever way it faces.
class AmbientLight : public Node3D {
public:
    AmbientLight(uint32_t colour, double intensity) : colour(colour), intensity(intensity) {}
    uint32_t colour;
    double intensity;

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;
};

/// Light from infinitely far away, as the sun's.
class DirectionalLight : public Node3D {
public:
    DirectionalLight(uint32_t colour, double intensity) : colour(colour), intensity(intensity) {}
    uint32_t colour;
    double intensity;
    Vector3 direction; // unit vector in which it shines; zero before `lookAt`

    /// Makes the light shine in the direction from the origin to this point.
    void lookAt(double x, double y, double z) { direction = Vector3{x, y, z}.normalised(); }

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;
};

/// Light from a point: full strength up to the distance `begin`, none from `end` on.
class OmniLight : public Node3D {
public:
    OmniLight(uint32_t colour, double begin, double end) : colour(colour), begin(begin), end(end) {}
    uint32_t colour;
    double begin, end;
    double intensity = 1;

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;
};

/// The brightness factor of all light maps in this worker, 0.5 to 1.5.
struct LightMapBrightness {
    double value = 1;
};
