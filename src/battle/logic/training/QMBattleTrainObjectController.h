#pragma once
#include "battle/logic/controller/QMBattleController.h"

#include <vector>

class Skin;

namespace qm {

class QMTrainArrow;

/// Objects that the training course adds to the map: the arrow that guides the player, and a box for each finished
/// level.
class QMBattleTrainObjectController : public QMBattleController {
public:
    static constexpr double TIMESCALE = 50; // ms in a unit of the arrow's time

    QMBattleTrainObjectController();
    ~QMBattleTrainObjectController() override;
    void init();
    void update();
    void obtainAwardBox(const Ref<Skin>& box);

    const Ref<QMTrainArrow>& arrow() const { return _arrow; }
    std::vector<Ref<Skin>> awardBoxes;     // boxes of the levels finished so far
    std::vector<Ref<Skin>> awardBoxesPool; // one box for each level, in their order

private:
    static constexpr double _boxRotateRate = 0.1; // radians a step

    Ref<QMTrainArrow> _arrow;
    int64_t _lastTime;
};

} // namespace qm
