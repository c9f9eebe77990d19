#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The property of a bar that shows a value.
struct BarMode {
    static constexpr std::string_view MODE_SCALEX = "scaleX", MODE_SCALEY = "scaleY", MODE_X = "x", MODE_Y = "y",
                                      MODE_WIDTH = "width", MODE_HEIGHT = "height", MODE_FRAME = "frame";
};

/// A bar that shows a value between two ends by its scale, place, size or frame: the skin's child "bar", or all of it.
class Progress : public BaseObject, public BarMode {
public:
    explicit Progress(const Skin& skin = {}, bool interactive = false, bool autoBuild = true, int buildLayer = 1);

    Ref<Sprite> bar;
    void setProgress(std::string_view mode = MODE_SCALEX, double min = 0, double max = 1);
    double percent() const { return percent_; }
    void setPercent(double percent); // not held within 0 to 1
    double value() const { return value_; }
    void setValue(double value); // held within the ends

    RECORD(Progress, (BaseObject), (bar))

protected:
    void built() override;

private:
    std::string mode_;
    double min_ = 0, span_ = 1, percent_ = 0, value_ = 0;
};

/// A bar over levels: each stretch between two thresholds has a length of its own.
class LadderProgress : public BaseObject, public BarMode {
public:
    explicit LadderProgress(const Skin& skin = {}, bool interactive = true, bool autoBuild = false, int buildLayer = 1);

    Ref<Sprite> bar;
    /// Thresholds ascending, and what the bar's property is at each.
    void setProgress(std::string_view mode, const std::vector<double>& ladderTarget,
                     const std::vector<double>& ladderValue);
    double value() const { return value_; }
    void setValue(double value);
    double getBarValue(double value) const; // changes nothing
    int curLevel() const { return curLevel_; }

    RECORD(LadderProgress, (BaseObject), (bar))

protected:
    void built() override;

private:
    int segment(double value) const; // of the first threshold above it
    std::string mode_;
    std::vector<double> ladderTarget_ = {0}, ladderValue_ = {0}; // never empty
    double value_ = 0;
    int curLevel_ = 0;
};

/// A value out of a total: scales the skin's "bar", or shows that frame of the skin; "txtDesc" tells the value.
class ScaleBar : public BaseObject {
public:
    explicit ScaleBar(const Skin& skin = {});
    double value() const { return value_; }
    void setValue(double value); // at least 0
    double total() const { return total_; }
    void setTotal(double total);

private:
    double value_ = 0, total_ = 1;
};

/// Stacks its managed children, with a gap between them.
class ContainerV : public BaseObject {
public:
    int gap = 0;
    void refresh(); // after children or the gap have changed
    void clear();
};

} // namespace qm
