/*
 * Turns a texture into a quad of four corners, in the picture's own pixels for drawing or in the
 * parent's coordinates for copying. Both start from ownQuad, which asks the virtual texture(), so
 * a subclass that picks another picture changes size, page and texture coordinates together.
 */
#include "platform/layer2d/Image2D.h"

Image2D::Image2D(const Ref<Texture2D>& texture) { setTexture(texture); }

void Image2D::setTexture(const Ref<Texture2D>& texture) {
    if (!texture) throw ArgumentError("Texture cannot be null");
    texture_ = texture;
}

void Image2D::setTexCoords(int corner, double u, double v) {
    if (corner < 0 || corner > 3) throw RangeError("a picture has four corners");
    corners_[static_cast<size_t>(corner)] = {u, v};
}

// The pivot shift is applied first, so scaling and turning go about the pivot: with pivot (10, 5),
// the own point (10, 5) lands on (x, y).
Matrix Image2D::matrix() const { return Node2D::matrix() * Matrix{1, 0, 0, 1, -pivotX, -pivotY}; }

Rect Image2D::content() const { return {0, 0, texture()->width(), texture()->height()}; }

Quad Image2D::ownQuad() const {
    const Texture2D& shown = *texture();
    Quad quad = Quad::of(content(), {}, Tint::of(color));
    for (size_t i = 0; i < 4; ++i) {
        Point p = shown.onPage(corners_[i].x, corners_[i].y);
        quad.corners[i].u = static_cast<float>(p.x);
        quad.corners[i].v = static_cast<float>(p.y);
    }
    return quad;
}

Quad Image2D::quad() const {
    Quad quad = ownQuad();
    Matrix place = matrix();
    for (Quad::Corner& corner : quad.corners) {
        Point p = place * Point{corner.x, corner.y};
        corner.x = static_cast<float>(p.x);
        corner.y = static_cast<float>(p.y);
        // ownQuad leaves the node's alpha out because draw is handed one from outside. A copy
        // taken here has to carry it itself.
        corner.tint = Tint::of(color, alpha);
    }
    return quad;
}

void Image2D::draw(Quads& quads, const Matrix& place, double shownAlpha) const {
    quads.add(texture()->page(), ownQuad(), place, Tint::alpha(shownAlpha));
}
