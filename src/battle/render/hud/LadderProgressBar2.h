#pragma once
#include "platform/core/Ref.h"

#include <cstdint>
#include <vector>

class Node2D;

namespace qm {

/// Drives one property of a picture by a value that climbs through levels: between two thresholds it moves evenly from
/// one target to the next, however far apart the thresholds are.
class LadderProgressBar2 : public Object {
public:
    enum class Mode { scaleX, scaleY, x, y, width, height };

    explicit LadderProgressBar2(const Ref<Node2D>& bar) : _bar(bar) {}
    /// `ladderValue`: the thresholds, ascending; `ladderTarget`: a target for each. Only the next `setValue` changes
    /// the picture.
    void setProgress(Mode mode, std::vector<double> ladderTarget, std::vector<double> ladderValue);

    double value() const { return _value; } // clamped to the thresholds
    void setValue(double value);
    int32_t curLevel() const { return _curLevel; } // thresholds reached; 0 on the first one, too

private:
    void apply(double target);
    Ref<Node2D> _bar;
    Mode _mode = Mode::width;
    std::vector<double> _ladderTarget, _ladderValue;
    double _value = 0;
    int32_t _curLevel = 0;
};

} // namespace qm
