/*
 * Keeps a stock of reusable boxes and shows those that the server's latest list names. A sync
 * message replaces the whole set, and a pick-up reply takes one box away. A pick-up request is
 * merely queued for sending, so the box stays in place until the reply comes.
 */
#include "battle/logic/controller/QMBattleEvilBoxController.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/object/QMBattleEvilBox.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIRecords.h"
#include "constants/BattleConstants.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Evil.h"

namespace qm {

QMBattleEvilBoxController::QMBattleEvilBoxController() = default;
QMBattleEvilBoxController::~QMBattleEvilBoxController() = default;

void QMBattleEvilBoxController::init() {
    for (int32_t id = 0; id < 12; ++id) _boxes.idle.push_back(make<QMBattleEvilBox>(id));
}
void QMBattleEvilBoxController::update(double deltaTime) { _boxes.update(deltaTime); }
void QMBattleEvilBoxController::dispose() { _boxes.dispose(); }

void QMBattleEvilBoxController::requestPickUpEvilBox(int32_t id) {
    auto request = make<EvilPickUpBox>();
    request->id = id;
    QMNetDataCollector::instance().addNetData(make<EvilPickUpBoxData>(request->encode()));
}

void QMBattleEvilBoxController::addBox(int32_t id, int32_t x, int32_t y, int32_t z) {
    // The predicate accepts whichever idle box comes first, as id and position are set afresh
    // below. If the stock gives none, a new box is made, so a sync may list more than the twelve
    // from `init`.
    Ref<QMBattleEvilBox> box = _boxes.take([](const QMBattleEvilBox&) { return true; });
    if (!box) box = make<QMBattleEvilBox>(id);
    // A box from the stock still has its earlier id. `handlePickUpRe` looks boxes up by the
    // server's id, so that one must replace it.
    box->id = id;
    _boxes.shown.push_back(box);
    box->setPosition(x, y, z);
}

void QMBattleEvilBoxController::handleEvilBoxSync(const Ref<EvilBoxSync>& data) {
    _boxes.clear();
    for (const Ref<EvilBox>& one : data->boxes.items()) addBox(one->id, one->x, one->y, one->z);
    const Ref<QMBattleLocalPlayer>& local = QMBattle::getInstance()->playerController->localPlayer;
    // An empty list clears the boxes without a tip.
    if (!data->boxes.empty() && local->characterType() == CharacterConstants::TYPE_HUMAN)
        QMUIDataCollector::show<VanishTextTipShowData>("shenghua_human_tishi");
}

void QMBattleEvilBoxController::handlePickUpRe(const Ref<BattlePickUpBoxRe>& reply) {
    _boxes.remove(_boxes.find(reply->id));
}

} // namespace qm
