/*
 * Keeps the boxes shown on the map in line with the server's messages and passes their places to
 * the UI. A full sync rebuilds the whole set, and the answer to a pick-up removes one box; both
 * then send the UI a fresh list. Asking for a pick-up changes nothing here, so the box stays until
 * the answer comes.
 */
#include "battle/logic/controller/QMBattleBoxController.h"

#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/object/QMBattleBox.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/BoxConfig.h"
#include "mvc/vo/box/BoxVO.h"
#include "platform/scene/Skin.h"
#include "zgamenet/logicServerData/BattleObjects.h"

namespace qm {

QMBattleBoxController::QMBattleBoxController() = default;
QMBattleBoxController::~QMBattleBoxController() = default;

void QMBattleBoxController::update(double deltaTime) { _boxes.update(deltaTime); }

// --- On the map --------------------------------------------------------------------------------------------------

Ref<QMBattleBox> QMBattleBoxController::createBox(int32_t id, int32_t type) {
    // An idle box is reused only if its type matches, since just the id is set anew below.
    Ref<QMBattleBox> box = _boxes.take([&](const QMBattleBox& idle) { return idle.type() == type; });
    if (!box) {
        const Ref<BoxVO> row = BoxConfig::instance().boxes.getValue(toText(type));
        // An unknown type throws before anything is added to the shown boxes.
        if (!row) throw Error("invalid box type: " + toText(type));
        box = make<QMBattleBox>(row);
        box->init();
    }
    box->id = id;
    _boxes.shown.push_back(box);
    return box;
}

void QMBattleBoxController::destroyBox(const Ref<QMBattleBox>& box) { _boxes.remove(box); }
Ref<QMBattleBox> QMBattleBoxController::getBoxByID(int32_t id) const { return _boxes.find(id); }
void QMBattleBoxController::destroyBoxByID(int32_t id) { _boxes.remove(_boxes.find(id)); }
void QMBattleBoxController::clearBoxes() { _boxes.clear(); }

// Sends the complete list each time, also when it is empty.
void QMBattleBoxController::updateBoxView() {
    auto marks = List<Ref<EvilBoxMark>>::of();
    for (const Ref<QMBattleBox>& box : _boxes.shown)
        marks.push(make<EvilBoxMark>(toInt32(box->model->x), toInt32(box->model->y), box->type()));
    QMUIDataCollector::instance().addUIData(make<UpdateEvilBoxData>(marks));
}

// --- The server's word -------------------------------------------------------------------------------------------

void QMBattleBoxController::requestPickUp(int32_t id) {
    QMNetDataCollector::instance().addNetData(make<PickUpBoxData>(id));
}

void QMBattleBoxController::handleBoxSync(const Ref<BattleBoxSync>& bs) {
    // Must come first: `createBox` doesn't look for an id already shown, so boxes listed again
    // would appear twice.
    clearBoxes();
    for (const Ref<BattleBox>& one : bs->boxes.items()) {
        const Ref<QMBattleBox> box = createBox(one->id, one->type);
        box->setPosition(one->x, one->y, one->z);
        box->show();
    }
    updateBoxView();
    // The mode hears of the sync last, when the new boxes are in place.
    QMBattle::getInstance()->modeController->mode->handleBoxSync(bs);
}

void QMBattleBoxController::handlePickUpRe(const Ref<BattlePickUpBoxRe>& pr) {
    destroyBoxByID(pr->id);
    updateBoxView();
}

} // namespace qm
