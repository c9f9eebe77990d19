/*
 * Turns a value into a property of a bar by linear steps between pairs of ladderValue and
 * ladderTarget. setProgress() must come first: without a ladder, setValue() does nothing. The
 * values must ascend, and each needs a target at the same index.
 */
#include "battle/render/hud/LadderProgressBar2.h"

#include "platform/layer2d/Node2D.h"

namespace qm {

void LadderProgressBar2::setProgress(Mode mode, std::vector<double> ladderTarget, std::vector<double> ladderValue) {
    _mode = mode;
    _ladderTarget = std::move(ladderTarget);
    _ladderValue = std::move(ladderValue);
}

void LadderProgressBar2::setValue(double value) {
    if (_ladderValue.empty()) return;
    _value = std::clamp(value, _ladderValue.front(), _ladderValue.back());
    if (value <= _ladderValue.front() || value >= _ladderValue.back()) {
        const bool isTop = value >= _ladderValue.back();
        // The level is 0 at or below the first value and the number of values at or above the
        // last.
        _curLevel = isTop ? static_cast<int32_t>(_ladderValue.size()) : 0;
        return apply(isTop ? _ladderTarget.back() : _ladderTarget.front());
    }
    // With values 0, 100, 300 and targets 0, 0.5, 1, a value of 150 gives next = 2, a share of
    // 0.25 and a target of 0.625. The upper bound is strictly greater than the value, so the
    // divisor can't be 0, even with equal neighbours.
    const auto next = static_cast<size_t>(std::ranges::upper_bound(_ladderValue, value) - _ladderValue.begin());
    const double share = (value - _ladderValue[next - 1]) / (_ladderValue[next] - _ladderValue[next - 1]);
    _curLevel = static_cast<int32_t>(next);
    apply(std::lerp(_ladderTarget[next - 1], _ladderTarget[next], share));
}

void LadderProgressBar2::apply(double target) {
    switch (_mode) {
    case Mode::scaleX: _bar->scaleX = target; return;
    case Mode::scaleY: _bar->scaleY = target; return;
    case Mode::x: _bar->x = target; return;
    case Mode::y: _bar->y = target; return;
    case Mode::width: return _bar->setWidth(target);
    case Mode::height: return _bar->setHeight(target);
    }
}

} // namespace qm
