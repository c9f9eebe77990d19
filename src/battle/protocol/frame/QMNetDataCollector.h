#pragma once
#include "battle/protocol/frame/ItemSection.h"

namespace qm {

struct NetData;

/// A logic worker's records for the servers and the other players. They are sent in this order.
class QMNetDataCollector : public ItemSection {
public:
    static QMNetDataCollector& instance();
    QMNetDataCollector() : ItemSection('n') {}

    void addNetData(const Ref<NetData>& data);
    void removeAllNetData() { clear(); }

    /// The render side's end.
    static void decode(ByteArray& ba, const std::function<void(const Ref<NetData>&)>& apply);
};

} // namespace qm
