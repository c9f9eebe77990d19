#pragma once
#include "platform/core/Geometry.h"

#include <vector>

/// The area to repaint: a few rectangles in whole pixels that don't overlap.
class Region {
public:
    void clear() { areas_.clear(); }
    void add(const Rect& area, const Rect& within);
    bool empty() const { return areas_.empty(); }
    double pixels() const;
    const std::vector<Rect>& areas() const { return areas_; }

private:
    std::vector<Rect> areas_;
};
