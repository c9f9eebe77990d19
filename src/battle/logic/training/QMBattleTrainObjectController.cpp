/*
 * Runs the objects of the training course: `init` makes the arrow and a pool of boxes, and
 * `update` then moves the arrow, turns the boxes in `awardBoxes` and hands one over when the
 * player comes near. Boxes that are just in the pool are neither turned nor checked. `init` must
 * run before `update`, which uses the arrow without a check.
 */
#include "battle/logic/training/QMBattleTrainObjectController.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/model/object/effectModel.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/training/QMTrainArrow.h"
#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Skin.h"

namespace qm {

QMBattleTrainObjectController::QMBattleTrainObjectController() : _lastTime(Clock::runtimeMs()) {}
QMBattleTrainObjectController::~QMBattleTrainObjectController() = default;

void QMBattleTrainObjectController::init() {
    for (const Vector3& place : QMTrainPointSet::AWARDBOXES) {
        const Ref<Skin> box = effectModel("supplybox", true);
        box->scaleX = box->scaleY = box->scaleZ = 5;
        box->setPosition(place);
        awardBoxesPool.push_back(box);
    }
    _arrow = make<QMTrainArrow>(effectModel("arrow", true));
    QMBattle::getInstance()->world->addObject(_arrow->model);
}

/// The arrow moves by the clock, so its speed doesn't depend on the length of the steps.
void QMBattleTrainObjectController::update() {
    constexpr double reach = 100;
    const int64_t now = Clock::runtimeMs();
    // `exchange` stores the new time and returns the old one, so no time is lost between calls:
    // 100 ms give 2 units.
    const double elapsed = static_cast<double>(now - std::exchange(_lastTime, now)) / TIMESCALE;
    for (const Ref<Skin>& box : awardBoxes) {
        if (!box->visible) continue;
        box->rotationZ += _boxRotateRate;
        if (GeometryUtil::distance(QMTrain::getInstance()->currentPosition(), box->position()) < reach)
            obtainAwardBox(box);
    }
    _arrow->update(elapsed);
}

// Leaves the box in `awardBoxes`, since `update` calls this while looping over that list. Hiding
// it makes `update` pass it over from then on, so the bonus isn't shown again.
void QMBattleTrainObjectController::obtainAwardBox(const Ref<Skin>& box) {
    box->visible = false;
    QMBattle::getInstance()->world->removeObject(box);
    QMUIDataCollector::show<TrainShowBonusData>("gb1000");
}

} // namespace qm
