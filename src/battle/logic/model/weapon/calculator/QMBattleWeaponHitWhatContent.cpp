/*
 * Takes hit records from the pool and returns them, so that later shots can reuse them.
 */
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"

#include "battle/protocol/PoolUtil.h"

namespace qm {

Ref<QMBattleWeaponHitWhatContent> PoolUtil::createHitWhatContent() { return take(hitWhats_); }

void restoreHits(HitRecords& hits) {
    for (const auto& hit : hits) PoolUtil::instance().restoreHitWhatContent(hit);
    // The list must let go of records that the pool may hand out again.
    hits.clear();
}

} // namespace qm
