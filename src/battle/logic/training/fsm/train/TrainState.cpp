/*
 * Gives the exercises their arrow, area check, key display and two detours. `returnToArea` and
 * `moveTo` store an exercise as the `target` of a shared way state and return that state. It shows
 * the texts and arrow for the target's place, and its `nextState` gives the target back once the
 * player is in the area. The machine then calls the target's `enter`, even after a mere return.
 */
#include "battle/logic/training/fsm/train/TrainState.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/training/fsm/train/MoveToAreaState.h"
#include "battle/logic/training/fsm/train/ReturnToAreaState.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"

namespace qm {

static constexpr int32_t TAB = 9;

void TrainState::enter() {
    BaseState::enter();
    setUpArrow();
}

/// Also hides the list of exercises that Tab shows: the next exercise wouldn't hide it when Tab is released.
void TrainState::leave() {
    BaseState::leave();
    if (std::exchange(_tab_showed, false)) command({TrainUIData::CMD_DISPOSETABVIEW});
}

/// An arrow that is to point at a place flies there first.
void TrainState::setUpArrow() const {
    const Ref<QMTrainArrow> arrow = training().arrow();
    if (!arrow) return;
    if (_arrow.state == QMTrainArrow::STATE_POINT) {
        arrow->state = QMTrainArrow::STATE_FLYING;
        arrow->flyTargetDirection = _arrow.direction;
        arrow->flyTargetPosition = _arrow.target;
        arrow->flyTargetState = QMTrainArrow::STATE_POINT;
    } else {
        arrow->state = _arrow.state;
        arrow->target = _arrow.target;
        arrow->turn = _arrow.direction;
    }
}

// --- Places ------------------------------------------------------------------------------------------------------

bool TrainState::isAt(std::span<const Vector3> area) const {
    return GeometryUtil::isInPolygon(training().currentPosition(), area);
}
// The empty area must be caught before the polygon test. A way state that leads to such a place
// ends at its first `nextState`.
bool TrainState::isInArea() const { return _place.area.empty() || isAt(_place.area); }

Ref<BaseState> TrainState::returnToArea() {
    s().STATE_ReturnToAreaState->target = Ref(this);
    return s().STATE_ReturnToAreaState;
}
Ref<BaseState> TrainState::moveTo(const Ref<BaseState>& exercise) {
    // The exercise must be a `TrainState`, because the way state needs its `place`.
    s().STATE_MoveToArea->target = castTo<TrainState>(exercise);
    return s().STATE_MoveToArea;
}

// --- Keys --------------------------------------------------------------------------------------------------------

void TrainState::keyDownHandler(int32_t keyCode) {
    // Further down events of a held Tab send nothing: the flag stays set until release or `leave`
    // clears it.
    if (keyCode == TAB && !std::exchange(_tab_showed, true)) command({TrainUIData::CMD_SHOWTABVIEW});
    QMUIDataCollector::show<TrainShowKeyData>(TrainShowKeyData::CMD_SHOWPRESSEDKEY, keyCode);
}
void TrainState::keyUpHandler(int32_t keyCode) {
    if (keyCode == TAB && std::exchange(_tab_showed, false)) command({TrainUIData::CMD_DISPOSETABVIEW});
    QMUIDataCollector::show<TrainShowKeyData>(TrainShowKeyData::CMD_DISPOSEPRESSEDKEY, keyCode);
}

// --- On the way --------------------------------------------------------------------------------------------------

void WayState::showWay(const std::string& text) {
    // With "train_return_to_" and the place "cut", the title's key is "train_return_to_cut_title".
    const std::string key = text + target->place().name;
    showMainTip(key + "_title", key + "_content");
    showCornerTip(key + "_bottom");
    // Must be filled in before `TrainState::enter` below, which hands it to the arrow. As the
    // state is not `STATE_POINT`, the arrow takes it over without flying first.
    _arrow = {QMTrainArrow::STATE_NAVIGATE, QMTrainArrow::DIRECTION_TARGET, target->place().location};
    command({TrainUIData::CMD_SHOWMOUSEMOVE});
    TrainState::enter();
}

void WayState::hideWay() { command({TrainUIData::CMD_DISPOSECORNERTIP, TrainUIData::CMD_DISPOSEMOUSEMOVE}); }

Ref<BaseState> WayState::nextState() {
    if (target->isInArea()) return target;
    return Ref(this);
}

} // namespace qm
