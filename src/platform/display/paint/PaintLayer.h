#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

class Target;

/// The kept picture of an object with everything below it: for filters, masks and `cached`.
class PaintLayer {
public:
    PaintLayer();
    ~PaintLayer();

    /// Whether the picture serves an object that is placed so: only its place may differ.
    bool serves(const Matrix& place) const;
    Rect areaFor(const Matrix& place) const; // in pixels of the target

    Ref<Target> picture;
    Rect area; // in pixels, when it was drawn
    Matrix place;
    bool fresh = false;
};
