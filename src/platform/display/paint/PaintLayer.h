#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

class Target;

/// The kept picture of an object with everything below it: for filters, masks and `cached`.
class PaintLayer {
public:
    Ref<Target> picture;
    Rect area; // what it shows, in the object's own coordinates
};
