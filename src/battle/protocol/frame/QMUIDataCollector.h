#pragma once
#include "battle/protocol/frame/ItemSection.h"

namespace qm {

struct UIData;

/// A logic worker's records for the HUD.
class QMUIDataCollector : public ItemSection {
public:
    static QMUIDataCollector& instance();
    QMUIDataCollector() : ItemSection('u') {}

    void addUIData(const Ref<UIData>& data);
    void removeAllUIData() { clear(); }

    /// The render side's end.
    static void decode(ByteArray& ba, const std::function<void(const Ref<UIData>&)>& apply);
};

} // namespace qm
