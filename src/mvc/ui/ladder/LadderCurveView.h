#pragma once
#include "mvc/ui/common/places.h"
#include "uikit/component/BaseObject.h"

#include <array>

namespace qm {

class LadderDetailCurvePointer;

/// The player's last ladder scores as a curve, over the bands of the ladder's levels.
class LadderCurveView : public BaseObject {
public:
    static constexpr double INIT_X = 70 * places::SCALE, INIT_Y = 80 * places::SCALE; // the plot's upper left corner
    static constexpr double CURVE_WIDTH = 268 * places::SCALE, CURVE_HEIGHT = 260 * places::SCALE;
    static constexpr double POINT_RADIUS = 8 * places::SCALE, LINE_THICKNESS = 2 * places::SCALE;
    static constexpr std::array<uint32_t, 6> COLORS{0x596F71, 0x576F41, 0x4280A5, 0x8B5530, 0x4536A6, 0x8E3483};

    LadderCurveView() : BaseObject(nullptr) {}
    /// `scores`: the oldest first; only the last twenty are shown. An empty list changes nothing.
    void setData(const List<int32_t>& scores);
    void refresh();
    void clear();
    void destroy() override;

private:
    double heightOf(double score) const;
    Point placeOf(size_t score) const;
    std::vector<int32_t> bounds() const; // of the bands, ascending
    void drawBands(const std::vector<int32_t>& bounds);
    void drawValues(const std::vector<int32_t>& bounds);
    void drawAxes();
    void drawCurve();
    void drawCounts();
    Ref<TextField> label(const std::string& text);

    std::vector<int32_t> scores_;
    int32_t min_ = 0, max_ = 0; // scores at the plot's lower and upper edge
    int32_t realMax_ = 0;
    double stepX_ = 0, scaleY_ = 0;
    std::vector<Ref<TextField>> labels_;
    std::vector<Ref<LadderDetailCurvePointer>> points_;
};

} // namespace qm
