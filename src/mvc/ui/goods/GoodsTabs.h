#pragma once
#include <cstdint>
#include <vector>

namespace qm {

class DropList2;
class TextTab;

/// The tabs by which the store and the warehouse filter goods. Primary weapons and adornments each have a sub-tab and a
/// drop-down list, which filters them further, by kind.
struct GoodsTabs {
    using Keys = std::vector<const char*>; // language keys; "" leaves a label empty

    enum MainTab { HOT, WEAPONS, EQUIPMENT, PROPS }; // of the store, numbered as in `GoodsFilter::filterStore`
    static constexpr int32_t PRIMARY = 1, FASHION = 4;

    /// Labels the tabs from the first on, and hides those for which there is no key.
    static void label(TextTab& tab, const Keys& keys);
    static void labelSubTabs(TextTab& tab, int32_t mainTab);
    static void fill(DropList2& list, const Keys& keys);
    static void fillKinds(DropList2& weapons, DropList2& adornments);
    /// The index of the kind chosen in the drop-down list of these tabs; 0 if the tabs have no such list.
    static int32_t kind(int32_t mainTab, int32_t subTab, const DropList2& weapons, const DropList2& adornments);
};

} // namespace qm
