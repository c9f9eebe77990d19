/*
 * Counts knife hits on two targets and ends the course's last exercise at the fifth. `work` adds a
 * hit to the training record and `nextState` reads the count afterwards, so a hit can end the
 * exercise in the same step.
 */
#include "battle/logic/training/fsm/train/cut/CutState.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/UIModeRecords.h"

namespace qm {

using Points = QMTrainPointSet;

CutState::CutState()
    : TrainState("2039", {"cut", Points::TRAIN_CUT_LOCATION, Points::TRAIN_CUT_AREA, 10},
                 {QMTrainArrow::STATE_POINT, QMTrainArrow::DIRECTION_FORWARD, Points::ARROW_TARGET_CUT}) {}

void CutState::enter() {
    TrainState::enter();
    // Also runs when the player comes back after running away, so his earlier hits are lost.
    training().trainRecord()->cutHitTimes = 0;
    showMainTip("train_task_cut_title", "train_task_cut_content_mobile");
    showCornerTip("train_task_cut_bottom");
    showKey('3');
    command({TrainUIData::CMD_SHOWMOUSELEFT});
    reportStep(11);
}

void CutState::work() {
    QMTrainRecord& record = *training().trainRecord();
    auto struck = [&](const Vector3& target) {
        return GeometryUtil::distance(record.cutPosition, target) < Points::CUT_TARGET_RADIUS;
    };
    // A cut within reach of both targets adds one hit, not two.
    if (!record.newCut || !(struck(Points::CUT_TARGET1_CENTER) || struck(Points::CUT_TARGET2_CENTER))) return;
    ++record.cutHitTimes;
    showBonus("gb200");
}

bool CutState::CONDITION_CompleteCut() const { return training().trainRecord()->cutHitTimes >= 5; }

Ref<BaseState> CutState::nextState() {
    // Goes before the count: a fifth hit made outside the area doesn't pass, and after the return
    // the count starts from 0.
    if (!isInArea()) return returnToArea();
    if (!CONDITION_CompleteCut()) return Ref(this);
    complete();
    training().showLevelFinish(5);
    // The last state has no area, so no way state is put in between.
    return s().STATE_OverState;
}

void CutState::keyUpHandler(int32_t keyCode) {
    TrainState::keyUpHandler(keyCode);
    showKey('3');
}

void CutState::leave() {
    TrainState::leave();
    command({TrainUIData::CMD_DISPOSEMAINTIP, TrainUIData::CMD_DISPOSECORNERTIP, TrainUIData::CMD_DISPOSEMOUSELEFT,
             TrainUIData::CMD_DISPOSEKEY});
}

} // namespace qm
