#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Names of the property by which a bar shows its value.
struct BarMode {
    static constexpr std::string_view MODE_SCALEX = "scaleX", MODE_SCALEY = "scaleY", MODE_X = "x", MODE_Y = "y",
                                      MODE_WIDTH = "width", MODE_HEIGHT = "height", MODE_FRAME = "frame";
};

/// Shows a value between `min` and `max` by a bar's scale, position, size or frame. The bar is the skin's child "bar",
/// or else the whole skin.
class Progress : public BaseObject, public BarMode {
public:
    explicit Progress(const Skin& skin = {}, bool interactive = false, bool autoBuild = true, int buildLayer = 1);

    Ref<Sprite> bar;
    void setProgress(std::string_view mode = MODE_SCALEX, double min = 0, double max = 1);
    double percent() const { return percent_; }
    void setPercent(double percent); // not clamped to 0 to 1
    double value() const { return value_; }
    void setValue(double value); // clamped to `min` and `max`

    RECORD(Progress, (BaseObject), (bar))

protected:
    void built() override;

private:
    std::string mode_;
    double min_ = 0, span_ = 1, percent_ = 0, value_ = 0;
};

/// A bar divided into levels, each of which may have a different length on it.
class LadderProgress : public BaseObject, public BarMode {
public:
    explicit LadderProgress(const Skin& skin = {}, bool interactive = true, bool autoBuild = false, int buildLayer = 1);

    Ref<Sprite> bar;
    /// `mode`: the property of the bar that changes. `ladderValue`: the levels' thresholds, ascending. `ladderTarget`:
    /// the value of the property at each threshold.
    void setProgress(std::string_view mode, const std::vector<double>& ladderTarget,
                     const std::vector<double>& ladderValue);
    double value() const { return value_; }
    void setValue(double value);
    double getBarValue(double value) const; // what the bar's property is set to for `value`
    int curLevel() const { return curLevel_; }

    RECORD(LadderProgress, (BaseObject), (bar))

protected:
    void built() override;

private:
    /// Returns how many thresholds `value` has reached. The first of several thresholds only counts once exceeded.
    int segment(double value) const;
    std::string mode_;
    std::vector<double> ladderTarget_ = {0}, ladderValue_ = {0}; // never empty
    double value_ = 0;
    int curLevel_ = 0;
};

/// Shows a value's share of a total by the width of the skin's "bar". A skin without a "bar" is an animation, of which
/// the frame for that share is shown. "txtDesc" shows the value as text.
class ScaleBar : public BaseObject {
public:
    explicit ScaleBar(const Skin& skin = {});
    double value() const { return value_; }
    void setValue(double value); // a value below 0 becomes 0
    double total() const { return total_; }
    void setTotal(double total);

private:
    double value_ = 0, total_ = 1;
};

/// Places its children below each other, with a gap between them.
class ContainerV : public BaseObject {
public:
    int gap = 0;
    void refresh(); // after children or the gap have changed
    void clear();
};

} // namespace qm
