#pragma once
#include "platform/core/Ref.h"

#include <cstdint>
#include <vector>

class Node2D;

namespace qm {

/// Sets one property of a picture, such as the width of a bar, from a value. `setProgress` defines thresholds of the
/// value, and the property at each threshold. Between two thresholds the property is interpolated.
class LadderProgressBar2 : public Object {
public:
    enum class Mode { scaleX, scaleY, x, y, width, height };

    explicit LadderProgressBar2(const Ref<Node2D>& bar) : _bar(bar) {}
    /// `ladderValue`: the thresholds, ascending. `ladderTarget`: the picture's property at each threshold. The picture
    /// changes only at the next `setValue`.
    void setProgress(Mode mode, std::vector<double> ladderTarget, std::vector<double> ladderValue);

    double value() const { return _value; } // clamped to the thresholds
    void setValue(double value);
    int32_t curLevel() const { return _curLevel; } // how many thresholds are reached; the first must be exceeded

private:
    void apply(double target);
    Ref<Node2D> _bar;
    Mode _mode = Mode::width;
    std::vector<double> _ladderTarget, _ladderValue;
    double _value = 0;
    int32_t _curLevel = 0;
};

} // namespace qm
