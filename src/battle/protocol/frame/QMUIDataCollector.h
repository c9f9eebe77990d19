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
    /// Makes one and adds it: `QMUIDataCollector::show<UpdateBulletsData>(30, 90)`.
    template <class Record, class... A>
    static void show(A&&... fields) {
        instance().addUIData(make<Record>(std::forward<A>(fields)...));
    }
    void removeAllUIData() { clear(); }

    /// The render side's end.
    static void decode(ByteArray& ba, const std::function<void(const Ref<UIData>&)>& apply);
};

} // namespace qm
