#pragma once
#include "tools/models/Blocks.h"
#include "tools/models/ColourField.h"

#include <string>
#include <vector>

/// The unrolled side of a tube: a grid of points, with rows along the tube and columns round it. The last column
/// repeats the first one.
struct SurfacePatch {
    struct Point {
        Vector3 place, normal;
        double bend = 0; // 1 where a joint bends the tube
    };
    ColourField colour;
    std::string drawing;              // name of the human face painted on it, or ""
    double detail = 1;                // how many times finer than usual its texture is
    std::vector<double> across, down; // positions of columns and rows, in the figure's units
    std::vector<Point> points;        // row by row
    bool isSmooth = true;             // shaded as a round surface
    bool isTwin = false;              // whether the tube has a mirror image, which uses this patch too

    double width() const { return across.back(); }
    double height() const { return down.back(); }
    /// The interpolated point; outside the patch the nearest one on its edge.
    Point at(double across, double down) const;

    // Texture coordinates of the patch's top left corner. `scale`: texture coordinates per unit of the figure.
    double left = 0, top = 0, scale = 1.0 / 64;
};

/// Width, in texels, of the margin around each patch. The margin repeats the colours of the patch's edge.
constexpr int PATCH_MARGIN = 3;

/// Packs all patches into a square texture of `side` texels, at the largest scale that fits.
void layOut(const std::vector<SurfacePatch*>& patches, int side);

/// All tubes and their mirror images, as blocks that cast shadows.
std::vector<Block> solidsOf(const std::vector<SurfacePatch*>& patches);
