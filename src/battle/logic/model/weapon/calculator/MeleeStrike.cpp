/*
 * Tests an ellipsoid swept from the camera along the character's direction, drops the targets that
 * this swing has hit before, and passes the rest to the player controller. The caller keeps
 * `hitNames` for the whole swing and starts each new swing with an empty list.
 */
#include "battle/logic/model/weapon/calculator/MeleeStrike.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/IDamageAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponShootCalculator.h"
#include "battle/logic/QMBattle.h"
#include "platform/scene/Camera.h"

namespace qm {

void MeleeStrike::strike(const QMBattleCharacter& who, IDamageAbility& ability,
                         std::vector<std::string>& hitNames) const {
    const QMBattle& battle = *QMBattle::getInstance();
    Vector3 direction = who.direction * reach;
    HitRecords hits;
    QMBattleWeaponShootCalculator::fireCalculate(battle.world->camera()->position(), direction,
                                                 *battle.world->getCollider(radii.x, radii.y, radii.z), who.model,
                                                 hits);
    // Moves new hits to the front and keeps their order, so `hits.front()` below is still the
    // earliest new one. With A known, the hits A, B, C become B, C and A.
    const auto again = std::ranges::stable_partition(
        hits, [&](const auto& hit) { return std::ranges::find(hitNames, hit->name) == hitNames.end(); });
    HitRecords known(again.begin(), again.end());
    hits.erase(again.begin(), again.end());
    restoreHits(known);
    for (const auto& hit : hits) hitNames.push_back(hit->name);
    battle.playerController->setupHitPropose(hits, ability);
    if (!hits.empty() && hits.front()->type == QMBattleWeaponHitWhatContent::GROUND)
        ability.addEffect(hits.front()->hitPos, hits.front()->hitPos, hits.front()->hitPlane);
    // Comes last, because the report and the cut still read these records.
    restoreHits(hits);
}

} // namespace qm
