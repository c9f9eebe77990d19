/*
 * Gives each worker its own collector of status records and turns a frame's status section back
 * into typed records, each handed to `apply`. The layout methods fix the order and width in which
 * the nested player fields travel, so both ends must share them.
 */
#include "battle/protocol/frame/QMStatusDataCollector.h"

#include "battle/protocol/frame/StatusData.h"
#include "platform/core/PerWorker.h"

namespace qm {

QMStatusDataCollector& QMStatusDataCollector::instance() { return perWorker<QMStatusDataCollector>(); }
void QMStatusDataCollector::addStatusData(const Ref<StatusData>& data) { add(data); }

void QMStatusDataCollector::decode(ByteArray& ba, const std::function<void(const Ref<StatusData>&)>& apply) {
    ItemSection::decode('s', StatusRecords::ofCode, ba,
                        [&](const Ref<FrameRecord>& record) { apply(record.as<StatusData>()); });
}

void DamageOrKillData::layout(FrameForm& form) {
    form.i16(hp);
    form.utf(name);
    form.i16(level).flag(killed);
}

void PlayerRecordData::layout(FrameForm& form) {
    form.i16(totalDeadCnt).i16(totalKillCnt).i32(score).i32(gold);
    form.entries(damageOrKillRec);
}

void PlayerStatusData::layout(FrameForm& form) {
    form.i32(bid).i16(hp).f32(x).f32(y).f32(z).f32(rotateX).f32(rotateZ).f32(modelRotationZ).i16(rttToServer);
    form.i8(characterType).flag(isHostPartner).flag(isFiring).flag(visible);
    form.i8(evilAbilityLevel).i8(sueBattleCnt).i8(sueDayCnt);
    // The battle record is laid out in place by its own method, so `foe` follows the whole damage
    // list.
    form.some(playerRecount)->layout(form);
    form.flag(foe);
}

} // namespace qm
