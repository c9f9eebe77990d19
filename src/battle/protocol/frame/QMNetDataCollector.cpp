#include "battle/protocol/frame/QMNetDataCollector.h"

#include "battle/protocol/frame/NetData.h"
#include "platform/core/PerWorker.h"

namespace qm {

QMNetDataCollector& QMNetDataCollector::instance() { return perWorker<QMNetDataCollector>(); }
void QMNetDataCollector::addNetData(const Ref<NetData>& data) { add(data); }

void QMNetDataCollector::decode(ByteArray& ba, const std::function<void(const Ref<NetData>&)>& apply) {
    constexpr Make make =
        makeFrameRecord<NetData, PaintingData, EvilPickUpBoxData, DiscardWpData, PickupWpData, DiscardBloodData,
                        BulletHitData, BtlChgWpData, BtlChgPkgData, PickUpBloodData, EvilJetData, FireInTheHoleData,
                        C4RequestData, BroadcastSUData, BroadcastRPCData, JoinBcChnData, TrainStartData, TrainEndData,
                        ChlgBStaData, ChlgEndData, PvePickUpBoxData, PveSupplyData, HeadShotedData, UseSkillData,
                        PickUpBoxData, ChooseRoleData, RuntimeCollectData>;
    ItemSection::decode('n', make, ba, [&](const Ref<FrameRecord>& record) { apply(record.as<NetData>()); });
}

} // namespace qm
