#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <cmath>
#include <cstdint>

/// Light that reaches everything alike. Colours are 24-bit numbers.
class AmbientLight : public Object {
public:
    AmbientLight(uint32_t colour, double intensity) : colour(colour), intensity(intensity) {}
    uint32_t colour;
    double intensity;
};

/// Light from far away, the same everywhere.
class DirectionalLight : public Object {
public:
    DirectionalLight(uint32_t colour, double intensity) : colour(colour), intensity(intensity) {}
    uint32_t colour;
    double intensity;
    Vector3 direction; // in which it shines, of length 1; zero before it is turned

    /// Turns it from the origin towards a point.
    void lookAt(double x, double y, double z) {
        double length = std::sqrt(x * x + y * y + z * z);
        direction = length > 0 ? Vector3{x / length, y / length, z / length} : Vector3{};
    }
};

/// Light from a point: whole up to `begin`, none from `end` on.
class OmniLight : public Object {
public:
    OmniLight(uint32_t colour, double begin, double end) : colour(colour), begin(begin), end(end) {}
    uint32_t colour;
    double begin, end;
    double intensity = 1;
    double x = 0, y = 0, z = 0;
};
