#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"

namespace qm {

namespace {

constexpr int32_t MOST_ENTRIES = 127; // because the entries are counted in a signed byte

} // namespace

Ref<PlayerRecordData> QMBattlePlayerRecord::toStatus(bool dkInfo) const {
    Ref<PlayerRecordData> data = make<PlayerRecordData>(*this);
    data->damageOrKillRec = List<Ref<DamageOrKillData>>::of();
    if (!dkInfo) return data;
    for (int32_t i = std::max(0, damageOrKillRec.size() - MOST_ENTRIES); i < damageOrKillRec.size(); ++i)
        data->damageOrKillRec.push(damageOrKillRec.at(i));
    return data;
}

} // namespace qm
