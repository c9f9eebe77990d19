#pragma once
#include "platform/scene/DrawList.h"

/// A rectangle of an atlas that faces the camera, on its way into the draw data. Places are to the camera.
struct Billboard {
    Vector3 place;
    double width = 0, height = 0;
    double rotation = 0;                 // counterclockwise as seen, about the origin
    double originX = 0.5, originY = 0.5; // what of the picture stands on the place, from its top left
    int columns = 1, rows = 1, cell = 0; // the cells are numbered row by row
    DrawList::Vector4 colour{1, 1, 1, 1};

    /// As `DrawData::Form::sprites` tells.
    std::array<DrawList::Vector4, 4> items() const;
};
