#pragma once
#include "platform/scene/Node3D.h"

#include <array>

class Geometry;
class Material;

/// Six pictures around the camera, behind everything else, drawn opaque. Faces may be null.
class SkyBox : public Node3D {
public:
    /// `inset`: the share of each picture that is cropped at its edges, so that no seams show.
    SkyBox(double size, Ref<Material> left, Ref<Material> right, Ref<Material> back, Ref<Material> front,
           Ref<Material> bottom, Ref<Material> top, double inset = 0);

    std::array<Ref<Material>, 6> faces; // in the order of the constructor

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;

private:
    double size_;
    Ref<Geometry> geometry_;
};
