#pragma once
#include <cmath>

namespace qm {

/// Fits a view of a design size into the stage: as large as it can be without losing its shape.
struct CalWidthHeight {
    struct Fit {
        double width, height, scale;
    };
    /// Counts in whole pixels: fractions of the sizes are cut.
    static Fit calWidthHeight(double stageWidth, double stageHeight, double viewWidth, double viewHeight) {
        for (double* size : {&stageWidth, &stageHeight, &viewWidth, &viewHeight}) *size = std::trunc(*size);
        if (stageWidth / stageHeight > viewWidth / viewHeight) {
            double scale = stageHeight / viewHeight;
            return {viewWidth * scale, stageHeight, scale};
        }
        double scale = stageWidth / viewWidth;
        return {stageWidth, viewHeight * scale, scale};
    }
};

} // namespace qm
