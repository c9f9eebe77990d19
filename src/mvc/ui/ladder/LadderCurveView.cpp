/*
 * Draws a row of scores as a line over coloured bands, with axes, labels and points that have
 * tips. setData fixes the scale from the scores, and heightOf and placeOf then turn a score or its
 * index into a place for all drawing steps. refresh removes everything and draws it again from
 * back to front, so the bands must come before the axes and the curve. Labels and points are
 * children of the view and are recorded in lists, through which clear finds them again.
 */
#include "mvc/ui/ladder/LadderCurveView.h"

#include "config/LanManager.h"
#include "mvc/ui/ladder/LadderDetailCurvePointer.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"

namespace qm {

static constexpr uint32_t WHITE = 0xFFFFFF;
static constexpr double RIGHT = LadderCurveView::INIT_X + LadderCurveView::CURVE_WIDTH;
static constexpr double BOTTOM = LadderCurveView::INIT_Y + LadderCurveView::CURVE_HEIGHT;

/// Names a score by its place from the end, as in "third last".
static std::string countName(size_t fromEnd) { return text("ladder_btlrlt_recrlt", toText(fromEnd)); }

void LadderCurveView::setData(const List<int32_t>& scores) {
    constexpr int most = 20, leastRoom = 3;
    constexpr double room = 0.2; // free space above the best score, as a share of the scores' span
    if (scores.empty()) return;
    scores_ = scores.items();
    // Drops the oldest scores: of 25, the first five are erased and the last 20 stay. With 20 or
    // fewer, nothing is erased.
    scores_.erase(scores_.begin(), scores_.end() - std::min(scores.size(), most));
    min_ = std::ranges::min(scores_);
    // The best score counts as at least 0, so if all scores are negative, the plot still reaches
    // up to zero.
    realMax_ = std::max(std::ranges::max(scores_), 0);
    // For scores from 100 to 200 the free space is 0.2 * 100 = 20, which puts the upper edge at
    // 220. From 50 to 52 it would be 0.4, so the least room of 3 applies and the edge is 55. That
    // minimum also keeps max_ above min_ when all scores are equal, so the division for scaleY_
    // never has a zero divisor.
    max_ = toInt32(realMax_ + std::max<double>(leastRoom, room * (realMax_ - min_)));
    // The width is divided by the number of scores, not of gaps, so the last point lies one step
    // before the right edge.
    stepX_ = CURVE_WIDTH / static_cast<double>(scores_.size());
    scaleY_ = CURVE_HEIGHT / (max_ - min_);
    refresh();
}

// Vertical places grow downwards: max_ lies at INIT_Y and min_ at BOTTOM.
double LadderCurveView::heightOf(double score) const { return INIT_Y + (max_ - score) * scaleY_; }
Point LadderCurveView::placeOf(size_t score) const {
    return {INIT_X + static_cast<double>(score) * stepX_, heightOf(scores_[score])};
}

void LadderCurveView::refresh() {
    clear();
    if (scores_.empty()) return;
    const std::vector<int32_t> levels = bounds();
    drawBands(levels);
    drawValues(levels);
    drawAxes();
    drawCurve();
    drawCounts();
}

void LadderCurveView::clear() {
    graphics().clear();
    // The exchange empties the member before the loop starts, so a second call to clear finds
    // nothing to remove.
    for (const auto& field : std::exchange(labels_, {})) field->leaveParent();
    for (const auto& point : std::exchange(points_, {})) point->destory();
}

void LadderCurveView::destroy() {
    // Takes the points' listeners away and hides their tip before the base class is destroyed.
    clear();
    BaseObject::destroy();
}

// --- The levels --------------------------------------------------------------------------------------------------

std::vector<int32_t> LadderCurveView::bounds() const {
    // Cuts the range from min_ to max_ at the thresholds, which must ascend. With thresholds 0,
    // 100 and 200 and a range from 50 to 150, the loop adds 50, then 100, then 150 and stops.
    std::vector<int32_t> bounds;
    for (const int32_t threshold : LadderVO::LADDER_LEVEL) {
        if (max_ < threshold) {
            bounds.push_back(max_);
            break;
        }
        // Thresholds below the lowest score are raised to it, so the same bound can occur several
        // times. drawBands skips the resulting bands without height.
        bounds.push_back(std::max(min_, threshold));
    }
    // A single bound can't enclose a band, so the whole range becomes one.
    if (bounds.size() == 1) return {min_, max_};
    // If the lowest score lies below the first threshold, or the upper edge above the last, the
    // missing end is added so that the bounds span the whole plot.
    if (bounds.front() > min_) bounds.insert(bounds.begin(), min_);
    if (bounds.back() < max_) bounds.push_back(max_);
    return bounds;
}

void LadderCurveView::drawBands(const std::vector<int32_t>& bounds) {
    constexpr int32_t noKing = 999; // a rank too low for the highest level, which only the best players have
    graphics().line(places::SCALE, 0);
    for (size_t i = 1; i < bounds.size(); ++i) {
        // A band whose upper bound is zero stays unfilled, as does one between equal bounds.
        if (bounds[i] == 0 || bounds[i] == bounds[i - 1]) continue;
        // The lower bound determines the level, because the upper one may already be the next
        // level's threshold. Level 1 takes the first colour, hence the index level - 1.
        const auto level = static_cast<size_t>(LadderVO::getLevel(bounds[i - 1], noKing));
        const double top = heightOf(bounds[i]);
        graphics().fill(COLORS[level - 1], 0.5);
        graphics().rect({INIT_X, top, CURVE_WIDTH, heightOf(bounds[i - 1]) - top});
        graphics().endFill();
    }
}

/// Labels the bounds of the levels. The topmost bound is only the plot's upper edge, so the best score is labelled
/// instead. A label that would overlap the label below it is hidden.
void LadderCurveView::drawValues(const std::vector<int32_t>& bounds) {
    constexpr double x = 30 * places::SCALE, apart = 13 * places::SCALE;
    // Nothing lies below the first label, so the infinite distance makes it visible.
    double below = INFINITY;
    for (size_t i = 0; i < bounds.size(); ++i) {
        const int32_t value = i + 1 < bounds.size() ? bounds[i] : realMax_;
        const double y = heightOf(value);
        const Ref<TextField> field = label(toText(value));
        field->setPosition(x, y - field->height() / 2);
        field->setVisible(std::abs(below - y) >= apart);
        below = y;
    }
}

// --- The curve ---------------------------------------------------------------------------------------------------

void LadderCurveView::drawAxes() {
    constexpr double apart = 6 * places::SCALE, mark = 3 * places::SCALE;
    const auto dot = [this](double x, double y) {
        graphics().rect({x - LINE_THICKNESS / 2, y - LINE_THICKNESS / 2, LINE_THICKNESS, LINE_THICKNESS});
    };
    graphics().line(0);
    graphics().fill(WHITE);
    for (double y = INIT_Y; y <= BOTTOM; y += apart) dot(INIT_X, y);
    // Starts one gap to the right, as the vertical axis has already set the dot in the corner.
    for (double x = INIT_X + apart; x <= RIGHT; x += apart) dot(x, BOTTOM);
    graphics().endFill();
    graphics().line(places::SCALE, WHITE);
    // The marks stand at steps 1 to n, the scores at steps 0 to n - 1. The first score therefore
    // lies on the vertical axis without a mark, and the last mark has no score above it.
    for (size_t i = 1; i <= scores_.size(); ++i) {
        graphics().fill(0);
        graphics().circle({INIT_X + static_cast<double>(i) * stepX_, BOTTOM}, mark);
        graphics().endFill();
    }
}

void LadderCurveView::drawCurve() {
    graphics().line(LINE_THICKNESS, WHITE);
    // Needs at least one score, which refresh has checked.
    graphics().moveTo(placeOf(0));
    for (size_t i = 1; i < scores_.size(); ++i) graphics().lineTo(placeOf(i));
    graphics().line(0);
    for (size_t i = 0; i < scores_.size(); ++i) {
        const auto point = make<LadderDetailCurvePointer>(POINT_RADIUS);
        const Point place = placeOf(i);
        point->setPosition(place.x, place.y);
        point->setTips(countName(scores_.size() - i) + "," + toText(scores_[i]));
        add(point);
        points_.push_back(point);
    }
}

/// Labels the first, the middle and the last score by their places, counted from the latest.
void LadderCurveView::drawCounts() {
    constexpr double top = 352 * places::SCALE;
    const size_t all = scores_.size();
    std::vector<size_t> named{0};
    // Eight scores give the indices 0, 4 and 7, labelled as places 8, 4 and 1 from the end. Two
    // scores have no middle, and a single one is named only once.
    if (all >= 3) named.push_back(all / 2);
    if (all > 1) named.push_back(all - 1);
    for (const size_t i : named) {
        const Ref<TextField> field = label(countName(all - i));
        field->setPosition(placeOf(i).x - field->width() / 2, top);
    }
}

Ref<TextField> LadderCurveView::label(const std::string& text) {
    constexpr double size = 20;
    const auto field = make<TextField>(text, TextFormat{.size = size, .colour = WHITE});
    field->setAutoSize(AutoSize::left);
    field->pointer = false;
    add(field);
    // clear removes only the fields recorded here.
    labels_.push_back(field);
    return field;
}

} // namespace qm
