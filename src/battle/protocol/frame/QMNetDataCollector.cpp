/*
 * Narrows the general section to network records: `addNetData` queues them, and `decode` reads the
 * section marked 'n', making each record through `NetRecords`.
 */
#include "battle/protocol/frame/QMNetDataCollector.h"

#include "battle/protocol/frame/NetData.h"
#include "platform/core/PerWorker.h"

namespace qm {

QMNetDataCollector& QMNetDataCollector::instance() { return perWorker<QMNetDataCollector>(); }
void QMNetDataCollector::addNetData(const Ref<NetData>& data) { add(data); }

void QMNetDataCollector::decode(ByteArray& ba, const std::function<void(const Ref<NetData>&)>& apply) {
    ItemSection::decode('n', NetRecords::ofCode, ba,
                        [&](const Ref<FrameRecord>& record) { apply(record.as<NetData>()); });
}

} // namespace qm
