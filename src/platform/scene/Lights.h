#pragma once
#include "platform/scene/Node3D.h"

#include <cstdint>

// Lights shine on vertex-lit surfaces only, and while they are in the scene. Colours are 24-bit numbers.

/// Light that reaches everything alike.
class AmbientLight : public Node3D {
public:
    AmbientLight(uint32_t colour, double intensity) : colour(colour), intensity(intensity) {}
    uint32_t colour;
    double intensity;

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;
};

/// Light from far away, the same everywhere.
class DirectionalLight : public Node3D {
public:
    DirectionalLight(uint32_t colour, double intensity) : colour(colour), intensity(intensity) {}
    uint32_t colour;
    double intensity;
    Vector3 direction; // in which it shines, of length 1; zero before it is turned

    /// Turns it from the origin towards a point.
    void lookAt(double x, double y, double z) { direction = Vector3{x, y, z}.normalised(); }

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;
};

/// Light from a point: whole up to `begin`, none from `end` on.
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

/// Factor of all light maps of this worker, 0.5 to 1.5.
struct LightMapBrightness {
    double value = 1;
};
