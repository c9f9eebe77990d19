/*
 * Gives each worker its own collector of HUD records and hands each decoded one to `apply` as a
 * UIData. It also holds the bodies of the two records whose parts the headers only
 * forward-declare.
 */
#include "battle/protocol/frame/QMUIDataCollector.h"

#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "mvc/vo/BattleResultVo.h"
#include "platform/core/PerWorker.h"
#include "zgamenet/logicServerData/Evil.h"

namespace qm {

QMUIDataCollector& QMUIDataCollector::instance() { return perWorker<QMUIDataCollector>(); }
void QMUIDataCollector::addUIData(const Ref<UIData>& data) { add(data); }

void QMUIDataCollector::decode(ByteArray& ba, const std::function<void(const Ref<UIData>&)>& apply) {
    ItemSection::decode('u', UIRecords::ofCode, ba,
                        [&](const Ref<FrameRecord>& record) { apply(record.as<UIData>()); });
}

ShowResultsData::ShowResultsData(List<Ref<BattleResultVo>> results, int32_t t1, int32_t t2)
    : results(std::move(results)), t1(t1), t2(t2) {
    type = code;
}
// Defined here, where BattleResultVo is complete, because destroying the list releases the Refs in
// it.
ShowResultsData::~ShowResultsData() = default;
void ShowResultsData::layout(FrameForm& form) {
    form.entries(results);
    form.i16(t1).i16(t2);
}

ChangeTypeData::ChangeTypeData(Ref<ChangeType> change, double time) : change(std::move(change)), time(time) {
    type = code;
}
ChangeTypeData::~ChangeTypeData() = default;
// `time` narrows from double to 32 bits; the default of 8 survives exactly.
void ChangeTypeData::layout(FrameForm& form) { form.part(change).f32(time); }

} // namespace qm
