#pragma once
#include "platform/scene/DrawList.h"

/// A picture from an atlas that faces the camera, before it is written into the draw data. In camera space.
struct Billboard {
    Vector3 place;
    double width = 0, height = 0;
    double rotation = 0;                 // counterclockwise on the screen, about the origin
    double originX = 0.5, originY = 0.5; // the point of the picture that lies on `place`; 0, 0 is its top left
    int columns = 1, rows = 1, cell = 0; // the atlas's size in cells, and the cell to show, counted row by row
    DrawList::Vector4 colour{1, 1, 1, 1};

    /// The four items of a quad in `DrawData::Form::sprites`.
    std::array<DrawList::Vector4, 4> items() const;
};
