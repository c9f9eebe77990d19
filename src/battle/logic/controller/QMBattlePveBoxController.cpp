/*
 * Shows and removes the dropped boxes as the server directs. One stock holds both the boxes on
 * show and idle ones for reuse. A pick-up only queues a request; the box disappears when the
 * server's reply arrives.
 */
#include "battle/logic/controller/QMBattlePveBoxController.h"

#include "battle/logic/model/object/QMBattlePveBox.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "zgamenet/logicServerData/Pve.h"

namespace qm {

QMBattlePveBoxController::QMBattlePveBoxController() = default;
QMBattlePveBoxController::~QMBattlePveBoxController() = default;

void QMBattlePveBoxController::init() {
    // Makes two boxes of each type in advance, 5 * 2 = 10 in all. Their id of 0 is a placeholder
    // until addPveBox sets the real one.
    for (int32_t type = 1; type <= BOX_TYPE_COUNT; ++type)
        for (int i = 0; i < 2; ++i) _boxes.idle.push_back(make<QMBattlePveBox>(0, type));
}
void QMBattlePveBoxController::update(double deltaTime) { _boxes.update(deltaTime); }
void QMBattlePveBoxController::dispose() { _boxes.dispose(); }
void QMBattlePveBoxController::clearPveBox() { _boxes.clear(); }

void QMBattlePveBoxController::requestPickUpPveBox(int32_t id) {
    QMNetDataCollector::instance().addNetData(make<PvePickUpBoxData>(id));
}

void QMBattlePveBoxController::addPveBox(int32_t id, int32_t type, int32_t x, int32_t y, int32_t z) {
    // A box already on show is left alone, so a repeated message doesn't double it.
    if (_boxes.find(id)) return;
    // An idle box can only stand in for one of its own type.
    Ref<QMBattlePveBox> box = _boxes.take([&](const QMBattlePveBox& idle) { return idle.type() == type; });
    if (!box) box = make<QMBattlePveBox>(id, type);
    box->id = id;
    _boxes.shown.push_back(box);
    box->setPosition(x, y, z);
}

void QMBattlePveBoxController::handlePveBoxDrop(const Ref<PveBoxDrop>& data) {
    addPveBox(data->id, data->type, data->x, data->y, data->z);
}

void QMBattlePveBoxController::handlePvePickUpBoxRe(const Ref<PvePickUpBoxRe>& data) {
    _boxes.remove(_boxes.find(data->id));
}

void QMBattlePveBoxController::handlePveBoxSync(const Ref<PveBoxSync>& data) {
    // The message is the complete list, so boxes missing from it must go.
    clearPveBox();
    for (const Ref<PveBox>& one : data->pr.items()) addPveBox(one->id, one->type, one->x, one->y, one->z);
}

} // namespace qm
