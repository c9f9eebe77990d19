/*
 * Decides whether a painted picture can be used again after a move, and where it then lies,
 * shifted by whole pixels only.
 */
#include "platform/display/paint/PaintLayer.h"

#include "platform/gpu/Target.h"

PaintLayer::PaintLayer() = default;
PaintLayer::~PaintLayer() = default;

bool PaintLayer::serves(const Matrix& m) const {
    // `fresh` is tested first, because a new layer has no picture yet.
    return fresh && picture->drawn() && m.a == place.a && m.b == place.b && m.c == place.c && m.d == place.d;
}

Rect PaintLayer::areaFor(const Matrix& m) const {
    return {area.x + std::round(m.tx - place.tx), area.y + std::round(m.ty - place.ty), area.width, area.height};
}
