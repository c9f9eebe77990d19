#pragma once
#include "platform/core/List.h"
#include "platform/loop/Event.h"

namespace qm {

class CommodityVO;

/// Goods lists and purchase panels.
class StoreEvent : public Event {
public:
    static constexpr const char* SHOW = "SHOW";
    static constexpr const char* PRE_BUY = "PRE_BUY";
    static constexpr const char* BUY = "BUY";
    static constexpr const char* CANCEL = "CANCEL";

    explicit StoreEvent(std::string type, bool bubbles = false, bool cancelable = false, Ref<CommodityVO> prop = {},
                        int32_t index = 0)
        : Event(std::move(type), bubbles, cancelable), prop(std::move(prop)), index(index) {}

    Ref<CommodityVO> prop;
    int32_t index;              // of the chosen price
    List<Ref<CommodityVO>> arr; // what the list shows
    bool original = false;      // false for what the first tab of the store shows
};

} // namespace qm
