#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

class Target;

/// The cached picture of an object and its descendants. Used for filters, masks, and objects that are `cached`.
class PaintLayer {
public:
    PaintLayer();
    ~PaintLayer();

    /// Whether the picture is still valid with this transform. It may be moved, but not scaled or rotated.
    bool serves(const Matrix& place) const;
    Rect areaFor(const Matrix& place) const; // where the picture lies with this transform, in pixels of the target

    Ref<Target> picture;
    Rect area; // where the picture lay when it was painted, in pixels of the target
    Matrix place;
    bool fresh = false;
};
