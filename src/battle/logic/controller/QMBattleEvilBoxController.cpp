#include "battle/logic/controller/QMBattleEvilBoxController.h"

#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "zgamenet/logicServerData/Evil.h"

namespace qm {

void QMBattleEvilBoxController::requestPickUpEvilBox(int32_t id) {
    auto request = make<EvilPickUpBox>();
    request->id = id;
    QMNetDataCollector::instance().addNetData(make<EvilPickUpBoxData>(request->encode()));
}

} // namespace qm
