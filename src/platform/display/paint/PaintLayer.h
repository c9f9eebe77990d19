#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

class Target;

/// The cached picture of an object with everything below it, needed for filters, masks and `cached`.
class PaintLayer {
public:
    PaintLayer();
    ~PaintLayer();

    /// Whether the picture can be reused with this transform: nothing but the position has changed.
    bool serves(const Matrix& place) const;
    Rect areaFor(const Matrix& place) const; // where the picture lies with this transform, in pixels of the target

    Ref<Target> picture;
    Rect area; // where the picture lay when it was painted, in pixels of the target
    Matrix place;
    bool fresh = false;
};
