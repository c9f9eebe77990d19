#pragma once
#include "platform/scene/Node3D.h"

#include <array>

class Geometry;
class Material;

/// Six faces round the camera, behind everything else, whatever their size and alpha. Faces may be absent.
class SkyBox : public Node3D {
public:
    /// `inset`: the share of each picture that is left out along its edges, so that no seam shows.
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
