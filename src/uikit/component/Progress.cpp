/*
 * Turns numbers into the look of bars and stacks children in a column. `Progress` maps a value
 * linearly between two ends, and `LadderProgress` interpolates between thresholds; both pass the
 * result to `apply`, which sets the one property that the mode names. `ScaleBar` shows a value's
 * share of a total instead. A ladder needs its `setProgress` before the first `setValue`, because
 * `segment` reads the first and last threshold unasked.
 */
#include "uikit/component/Progress.h"

#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(Progress)
RECORD_TABLE(LadderProgress)

namespace {

// A mode that isn't in the table changes nothing.
void apply(Sprite& bar, std::string_view mode, double value) {
    using Set = void (DisplayObject::*)(double);
    static constexpr std::pair<std::string_view, Set> setters[] = {
        {BarMode::MODE_SCALEX, &DisplayObject::setScaleX}, {BarMode::MODE_SCALEY, &DisplayObject::setScaleY},
        {BarMode::MODE_X, &DisplayObject::setX},           {BarMode::MODE_Y, &DisplayObject::setY},
        {BarMode::MODE_WIDTH, &DisplayObject::setWidth},   {BarMode::MODE_HEIGHT, &DisplayObject::setHeight},
    };
    for (auto& [name, set] : setters)
        if (name == mode) (bar.*set)(value);
}

} // namespace

// --- Between two ends --------------------------------------------------------------------------------------------

Progress::Progress(const Skin& skin, bool interactive, bool autoBuild, int buildLayer)
    : BaseObject(skin, interactive, autoBuild, buildLayer) {
    mayLack = "bar";
}

void Progress::built() {
    BaseObject::built();
    // A skin without a "bar" child serves as the bar itself.
    if (!bar) bar = content;
    // Sets the default mode and range, so other ones must be set after building.
    setProgress();
}

void Progress::setProgress(std::string_view mode, double min, double max) {
    mode_ = mode;
    min_ = min;
    // The bar itself moves only at the next `setPercent` or `setValue`.
    span_ = max - min;
}

void Progress::setPercent(double percent) {
    percent_ = percent;
    // From -120 to 0, a `percent` of 0.25 gives -120 + 120 * 0.25 = -90. In frame mode the ends
    // play no part: 0.25 shows 25.
    if (mode_ != MODE_FRAME) apply(*bar, mode_, min_ + span_ * percent);
    else if (auto clip = bar.as<Clip>()) clip->show(toInt32(percent * 100));
}

void Progress::setValue(double value) {
    value_ = std::max(min_, std::min(value, min_ + span_));
    // In a range from 20 to 60, 30 becomes 10 / 40 = 0.25. An empty range counts as 0, which
    // avoids dividing by zero.
    setPercent(span_ == 0 ? 0 : (value_ - min_) / span_);
}

// --- Levels ------------------------------------------------------------------------------------------------------

LadderProgress::LadderProgress(const Skin& skin, bool interactive, bool autoBuild, int buildLayer)
    : BaseObject(skin, interactive, autoBuild, buildLayer) {
    mayLack = "bar";
}

void LadderProgress::built() {
    BaseObject::built();
    if (!bar) bar = content;
}

void LadderProgress::setProgress(std::string_view mode, const std::vector<double>& ladderTarget,
                                 const std::vector<double>& ladderValue) {
    if (ladderValue.empty() || ladderTarget.size() < ladderValue.size())
        throw ArgumentError("a ladder needs thresholds, and a target for each");
    mode_ = mode;
    ladderTarget_ = ladderTarget;
    // Cuts surplus targets, so that the last target belongs to the last threshold.
    ladderTarget_.resize(ladderValue.size());
    ladderValue_ = ladderValue;
}

// Counts the thresholds reached, except that a value equal to the first still gives 0. The
// thresholds must ascend: with 0, 10, 30, a value of 5 gives 1, 10 gives 2 and 30 gives 3.
int LadderProgress::segment(double value) const {
    if (value >= ladderValue_.back()) return static_cast<int>(ladderValue_.size());
    if (value <= ladderValue_.front()) return 0;
    auto above = std::upper_bound(ladderValue_.begin(), ladderValue_.end(), value);
    return static_cast<int>(above - ladderValue_.begin());
}

double LadderProgress::getBarValue(double value) const {
    const auto level = static_cast<size_t>(segment(value));
    if (level == ladderValue_.size()) return ladderTarget_.back();
    if (level == 0) return ladderTarget_.front();
    const double from = ladderValue_[level - 1], to = ladderValue_[level];
    // With thresholds 0, 10, 30 and targets 0, 50, 100, a value of 20 gives 50 + 50 * 10 / 20 =
    // 75. `to` is above the value and `from` isn't, so the divisor can't be zero.
    return ladderTarget_[level - 1] + (ladderTarget_[level] - ladderTarget_[level - 1]) * (value - from) / (to - from);
}

void LadderProgress::setValue(double value) {
    curLevel_ = segment(value);
    value_ = std::min(std::max(value, ladderValue_.front()), ladderValue_.back());
    apply(*bar, mode_, getBarValue(value));
}

// --- A value out of a total --------------------------------------------------------------------------------------

ScaleBar::ScaleBar(const Skin& skin) : BaseObject(skin) {}

void ScaleBar::setValue(double value) {
    value_ = std::max(value, 0.0);
    // A total of 0 shows an empty bar instead of dividing by zero.
    const double share = total_ == 0 ? 0 : value_ / total_;
    if (auto bar = content->child("bar")) bar->setScaleX(share);
    else if (auto clip = content.as<Clip>()) clip->show(toInt32(clip->frames() * share));
    if (auto text = getChildTextFieldInstance("txtDesc")) text->setText(toText(value_));
}

void ScaleBar::setTotal(double total) {
    total_ = total;
    setValue(value_);
}

// --- Stacked children --------------------------------------------------------------------------------------------

void ContainerV::refresh() {
    double y = 0;
    // Children 20 and 30 high with a `gap` of 5 put the third child at 60. Later changes of height
    // need another call.
    for (auto& child : children()) {
        child->setY(y);
        y += child->height() + gap;
    }
}

void ContainerV::clear() {
    // Walks a copy, so that `removeObject` may shorten `newObjects` during the loop.
    for (auto& child : std::vector(newObjects)) removeObject(child);
}

} // namespace qm
