#pragma once
#include "platform/scene/DrawList.h"

/// A rectangle that faces the camera and shows one cell of a texture atlas. Coordinates are in camera space.
struct Billboard {
    Vector3 place;
    double width = 0, height = 0;
    double rotation = 0;                 // radians, counterclockwise on the screen, about `place`
    double originX = 0.5, originY = 0.5; // the point of the picture that lies on `place`; 0, 0 is its top left
    int columns = 1, rows = 1, cell = 0; // the atlas's size in cells, and the cell to show, counted row by row
    DrawList::Vector4 colour{1, 1, 1, 1};

    /// The billboard's data for the GPU: four vectors, as `DrawData::Form::sprites` describes them.
    std::array<DrawList::Vector4, 4> items() const;
};
