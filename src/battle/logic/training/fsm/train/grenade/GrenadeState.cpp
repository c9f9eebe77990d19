/*
 * Ends the exercise at the first grenade that explodes in the marked field. `work` notes the
 * explosion in the training record, and `nextState` reads the count in the same step, then leads
 * the player to the knife exercise.
 */
#include "battle/logic/training/fsm/train/grenade/GrenadeState.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/UIModeRecords.h"

namespace qm {

using Points = QMTrainPointSet;

GrenadeState::GrenadeState()
    : TrainState("2042", {"grenade", Points::TRAIN_GRENADE_LOCATION, Points::TRAIN_GRENADE_AREA, 8},
                 {QMTrainArrow::STATE_POINT, QMTrainArrow::DIRECTION_FORWARD, Points::ARROW_TARGET_GRENADE}) {}

void GrenadeState::enter() {
    TrainState::enter();
    // The count lives in the training record and outlasts this state. A 1 left from an earlier run
    // would pass the player at once.
    training().trainRecord()->grenadeHitTimes = 0;
    showMainTip("train_task_grenade_title", "train_task_grenade_content_mobile");
    showCornerTip("train_task_grenade_bottom");
    showKey('4');
    command({TrainUIData::CMD_SHOWMOUSELEFT});
    reportStep(9);
}

void GrenadeState::work() {
    QMTrainRecord& record = *training().trainRecord();
    // The position is looked at just when the record reports a new explosion.
    if (record.newExplosion &&
        GeometryUtil::isIn(record.explosionPosition, Points::GRENADE_AREA1_A, Points::GRENADE_AREA1_B,
                           Points::GRENADE_AREA1_C, Points::GRENADE_AREA1_D))
        ++record.grenadeHitTimes;
}

bool GrenadeState::CONDITION_CompleteGrenade() const { return training().trainRecord()->grenadeHitTimes >= 1; }

Ref<BaseState> GrenadeState::nextState() {
    // This is about where the player stands; `work` tests where the grenade explodes. A hit made
    // from outside the area doesn't pass.
    if (!isInArea()) return returnToArea();
    if (!CONDITION_CompleteGrenade()) return Ref(this);
    complete();
    training().showLevelFinish(4);
    return moveTo(s().STATE_CutState);
}

void GrenadeState::keyUpHandler(int32_t keyCode) {
    TrainState::keyUpHandler(keyCode);
    showKey('4');
}

void GrenadeState::leave() {
    TrainState::leave();
    command({TrainUIData::CMD_DISPOSEMAINTIP, TrainUIData::CMD_DISPOSECORNERTIP, TrainUIData::CMD_DISPOSEMOUSELEFT,
             TrainUIData::CMD_DISPOSEKEY});
}

} // namespace qm
