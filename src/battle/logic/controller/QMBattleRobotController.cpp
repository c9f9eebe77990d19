#include "battle/logic/controller/QMBattleRobotController.h"

#include "battle/logic/QMBattle.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

void QMBattleRobotController::handleSetHitPropose(const Ref<BulletHit>& proposal) {
    for (const Ref<HitOne>& hit : proposal->hPR.items())
        if (hit->hiT == "cha") hit->s = hit->hp <= 0 ? 0 : 1;
    QMBattle::getInstance()->playerController->handleBulletHit(proposal);
}

} // namespace qm
