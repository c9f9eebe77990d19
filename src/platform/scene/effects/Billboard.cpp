/*
 * Packs a billboard into its centre, two half-edge vectors, the atlas rectangle and the colour.
 */
#include "platform/scene/effects/Billboard.h"

#include <cmath>

std::array<DrawList::Vector4, 4> Billboard::items() const {
    double cosine = std::cos(rotation), sine = std::sin(rotation);
    Vector3 right = Vector3{cosine, -sine, 0} * (width / 2), down = Vector3{sine, cosine, 0} * (height / 2);
    // With origin 0, 0 the centre lies one half-edge right and down of `place`; with 0.5, 0.5 it
    // is `place` itself.
    Vector3 centre = place + right * (1 - 2 * originX) + down * (1 - 2 * originY);
    // Integer division: with 4 columns, cell 6 has `left` 2 and `top` 1.
    double left = cell % columns, top = cell / columns; // the cell's place in the atlas, in cells
    auto vector = [](double x, double y, double z, double w) {
        return DrawList::Vector4{static_cast<float>(x), static_cast<float>(y), static_cast<float>(z),
                                 static_cast<float>(w)};
    };
    return {vector(centre.x, centre.y, centre.z, 0), vector(right.x, right.y, down.x, down.y),
            vector(left / columns, top / rows, (left + 1) / columns, (top + 1) / rows), colour};
}
