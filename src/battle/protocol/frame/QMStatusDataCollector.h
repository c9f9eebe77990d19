#pragma once
#include "battle/protocol/frame/ItemSection.h"

namespace qm {

struct StatusData;

/// A logic worker's records for the copies that the render side keeps.
class QMStatusDataCollector : public ItemSection {
public:
    static QMStatusDataCollector& instance();
    QMStatusDataCollector() : ItemSection('s') {}

    void addStatusData(const Ref<StatusData>& data);

    /// The render side's end.
    static void decode(ByteArray& ba, const std::function<void(const Ref<StatusData>&)>& apply);
};

} // namespace qm
