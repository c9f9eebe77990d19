/*
 * Shows and removes health packs as the server's messages tell it. Boxes wait in the stock's idle
 * list, addBlood moves one to the shown list under the server's id, and a pickup finds it again by
 * that id.
 */
#include "battle/logic/controller/QMBattlePersonalBoxController.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/object/QMBattlePersonalBox.h"
#include "battle/logic/QMBattle.h"
#include "zgamenet/logicServerData/BattleObjects.h"

namespace qm {

QMBattlePersonalBoxController::QMBattlePersonalBoxController() = default;
QMBattlePersonalBoxController::~QMBattlePersonalBoxController() = default;

void QMBattlePersonalBoxController::init() {
    // The ids 0 to 5 are placeholders, since addBlood gives a box its real id when it is used.
    for (int32_t id = 0; id < 6; ++id) _bloods.idle.push_back(make<QMBattlePersonalBox>(id));
}
void QMBattlePersonalBoxController::update(double deltaTime) { _bloods.update(deltaTime); }
void QMBattlePersonalBoxController::dispose() { _bloods.dispose(); }

void QMBattlePersonalBoxController::addBlood(int32_t id, double x, double y, double z) {
    constexpr double aboveGround = 20;
    // Any idle box will do, as they differ only in id and position; with none idle, a new one
    // joins the stock.
    Ref<QMBattlePersonalBox> box = _bloods.take([](const QMBattlePersonalBox&) { return true; });
    if (!box) box = make<QMBattlePersonalBox>(id);
    box->id = id;
    _bloods.shown.push_back(box);
    box->setPosition(toInt32(x), toInt32(y), toInt32(z + aboveGround));
}

void QMBattlePersonalBoxController::handleDiscardBloodReply(const Ref<DiscardBloodRe>& reply) {
    addBlood(reply->id, reply->x, reply->y, reply->z);
}

void QMBattlePersonalBoxController::handlePickupBloodReply(const Ref<PickUpBloodRe>& reply) {
    // The character may be gone already; the box must disappear all the same.
    if (const auto character = QMBattle::getInstance()->playerController->getCharaterByBid(reply->bId))
        character->personalRecover(reply->hp);
    _bloods.remove(_bloods.find(reply->id));
}

void QMBattlePersonalBoxController::handleBloodSync(const Ref<BloodSync>& data) {
    // The message holds the full set of packs, so the old ones go first, or they would be shown
    // twice.
    _bloods.clear();
    for (const Ref<Blood>& one : data->bloods.items()) addBlood(one->id, one->x, one->y, one->z);
}

} // namespace qm
