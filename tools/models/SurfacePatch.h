#pragma once
#include "tools/models/Blocks.h"
#include "tools/models/ColourField.h"

#include <string>
#include <vector>

/// The side of a tube, rolled out: a grid of points, with rows along the tube and columns round it. The last column is the
/// first one again.
struct SurfacePatch {
    struct Point {
        Vector3 place, normal;
        double bend = 0; // 1 where a joint bends it
    };
    ColourField colour;
    std::string drawing;              // of a face; "" without any
    double detail = 1;                // so many times finer than others
    std::vector<double> across, down; // where columns and rows lie, in the figure's measure
    std::vector<Point> points;        // row by row
    bool isSmooth = true;             // its columns shade as one
    bool isTwin = false;              // there is its mirror image, too, which shows the same

    double width() const { return across.back(); }
    double height() const { return down.back(); }
    /// Interpolated; outside the patch it is the nearest one.
    Point at(double across, double down) const;

    // Its corner and its size there, in parts of the texture. A margin around it shows its edges once more.
    double left = 0, top = 0, scale = 1.0 / 64;
};

/// Texels around a patch that belong to it.
constexpr int PATCH_MARGIN = 3;

/// Gives all patches places in a square texture of so many texels, as large as they fit.
void layOut(const std::vector<SurfacePatch*>& patches, int side);

/// What stands in the light's way: all tubes, with their mirror images.
std::vector<Block> solidsOf(const std::vector<SurfacePatch*>& patches);
