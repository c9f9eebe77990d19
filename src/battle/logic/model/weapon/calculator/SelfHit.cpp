/*
 * Builds hits with the local player as the target and passes finished hits on to the net data
 * collector. The local player, the character and its model must exist, because they are used
 * unchecked.
 */
#include "battle/logic/model/weapon/calculator/SelfHit.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"

namespace qm {

Ref<BulletHit> selfHit(int32_t shooter, const std::string& weapon, int32_t damage, const Vector3& fromPlayer) {
    const QMBattleLocalPlayer& player = *QMBattle::getInstance()->playerController->localPlayer;
    const Ref<HitOne> one = make<HitOne>();
    one->id = toInt32(player.bid());
    one->hiT = "cha";
    one->hiW = "body";
    one->hiP = player.localCharacter()->model->position();
    one->hiPln = fromPlayer;
    one->wID = weapon;
    // Both values are 0 as long as getCurrentSC returns nothing.
    one->hiTf = one->hiTt = player.getCurrentSC() ? player.getCurrentSC()->deltaTime : 0;
    one->dmgHp = damage;

    const Ref<BulletHit> hit = make<BulletHit>();
    hit->fID = shooter;
    // Exactly one entry, which callers rely on when they adjust the hit through hPR.at(0).
    hit->hPR = {one};
    return hit;
}

// The hit is encoded right here, so it must be complete before the call.
void sendHit(BulletHit& hit) { QMNetDataCollector::instance().addNetData(make<BulletHitData>(hit.encode())); }

} // namespace qm
