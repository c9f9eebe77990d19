/*
 * Counts shots that strike one of three targets and ends the exercise at the tenth. The base class
 * keeps the player in the area and shows the mouse hint; the derived class counts in `work` and
 * decides in `nextState`. The count is kept in the training record and starts from 0 at `enter`,
 * also when the player returns after running away.
 */
#include "battle/logic/training/fsm/train/shoot/NormalShootState.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/UIModeRecords.h"

namespace qm {

using Points = QMTrainPointSet;

// --- With a gun --------------------------------------------------------------------------------------------------

ShootTrainState::ShootTrainState(std::string code)
    : TrainState(std::move(code), {"shoot", Points::TRAIN_SHOOT_LOCATION, Points::TRAIN_SHOOT_AREA, 6},
                 {QMTrainArrow::STATE_POINT, QMTrainArrow::DIRECTION_TARGET, Points::ARROW_TARGET_SHOOT}) {}

void ShootTrainState::enter() {
    TrainState::enter();
    command({TrainUIData::CMD_SHOWMOUSELEFT});
}

Ref<BaseState> ShootTrainState::nextState() { return isInArea() ? Ref<BaseState>(this) : returnToArea(); }

void ShootTrainState::leave() {
    TrainState::leave();
    command({TrainUIData::CMD_DISPOSEMOUSELEFT});
}

// --- At targets --------------------------------------------------------------------------------------------------

void NormalShootState::enter() {
    ShootTrainState::enter();
    training().trainRecord()->shootHitTimes = 0;
    showMainTip("train_task_normal_shoot_title", "train_task_normal_shoot_content");
    showCornerTip("train_task_normal_shoot_bottom");
    // This exercise asks for no key, so a hint still on show is removed.
    command({TrainUIData::CMD_DISPOSEKEY});
    reportStep(7);
}

void NormalShootState::work() {
    QMTrainRecord& record = *training().trainRecord();
    // Shots fired while squatting don't count. The character is looked up just in a step with a
    // new shot, and must exist then.
    if (!record.newShot || training().playerController->localPlayer->localCharacter()->isSquatingDown()) return;
    for (const Vector3& target :
         {Points::SHOT_TARGET1_CENTER, Points::SHOT_TARGET2_CENTER, Points::SHOT_TARGET3_CENTER}) {
        // The distance must be less than the radius: a shot exactly on the edge misses.
        if (GeometryUtil::distance(record.shotPosition, target) >= Points::SHOT_TARGET_RADIUS) continue;
        ++record.shootHitTimes;
        // Stops at the first target struck, so one shot adds at most one hit.
        return showBonus("gb200");
    }
}

bool NormalShootState::CONDITION_CompleteNormalShoot() const { return training().trainRecord()->shootHitTimes >= 10; }

Ref<BaseState> NormalShootState::nextState() {
    const Ref<BaseState> next = ShootTrainState::nextState();
    // Another state than this one means that the player is outside the area. That goes before the
    // count, so a tenth hit doesn't pass him there.
    if (next != Ref<BaseState>(this) || !CONDITION_CompleteNormalShoot()) return next;
    complete();
    training().showLevelFinish(3);
    return moveTo(s().STATE_GrenadeState);
}

void NormalShootState::leave() {
    ShootTrainState::leave();
    command({TrainUIData::CMD_DISPOSEMAINTIP, TrainUIData::CMD_DISPOSECORNERTIP});
}

} // namespace qm
