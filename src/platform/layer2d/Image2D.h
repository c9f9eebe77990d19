#pragma once
#include "platform/gpu/Quads.h"
#include "platform/layer2d/Node2D.h"
#include "platform/layer2d/Texture2D.h"

/// Shows one picture, at its size in pixels.
class Image2D : public Node2D {
public:
    /// An empty texture throws `ArgumentError`.
    explicit Image2D(const Ref<Texture2D>& texture);

    double pivotX = 0, pivotY = 0; // what of the picture lies at (x, y), in its pixels
    uint32_t color = 0xFFFFFF;     // a factor; the low 24 bits count

    virtual const Ref<Texture2D>& texture() const { return texture_; }
    void setTexture(const Ref<Texture2D>& texture);
    /// Which point of the texture (0 to 1) a corner shows: 0 top left, 1 top right, 2 bottom left, 3 bottom right.
    void setTexCoords(int corner, double u, double v);

    /// As it stands now, in its parent's coordinates.
    Quad quad() const;

    Matrix matrix() const override;
    Rect content() const override;
    void draw(Quads& quads, const Matrix& place, double alpha) const override;

private:
    Quad ownQuad() const;
    Ref<Texture2D> texture_;
    std::array<Point, 4> corners_{Point{0, 0}, Point{1, 0}, Point{0, 1}, Point{1, 1}};
};
