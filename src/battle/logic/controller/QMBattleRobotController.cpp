#include "battle/logic/controller/QMBattleRobotController.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/QMBattle.h"
#include "zgamenet/logicServerData/Hit.h"

#include <unordered_map>

namespace qm {

/// Applies a shot's hits. Each hit's `hp`, the health left, arrives computed as if that hit were the only one. The
/// damage of several hits on one target is therefore added up first. Hits on a target that the shot has already killed
/// are dropped.
void QMBattleRobotController::handleSetHitPropose(const Ref<BulletHit>& proposal) {
    std::unordered_map<int32_t, int32_t> left; // health left, by the target's battle id
    auto counted = List<Ref<HitOne>>::of();
    for (const Ref<HitOne>& hit : proposal->hPR.items()) {
        if (hit->hiT == "cha") {
            const auto [health, isFirst] = left.try_emplace(hit->id, hit->hp);
            if (!isFirst && health->second <= 0) continue;
            if (!isFirst) hit->hp = health->second -= hit->dmgHp;
            hit->s = hit->hp <= 0 ? 0 : 1;
        }
        counted.push(hit);
    }
    proposal->hPR = counted;
    QMBattle::getInstance()->playerController->handleBulletHit(proposal);
}

} // namespace qm
