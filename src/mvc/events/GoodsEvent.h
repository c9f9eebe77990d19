#pragma once
#include "platform/loop/Event.h"

namespace qm {

class CommodityVO;

/// Owned items: repair them, take them out of a package.
class GoodsEvent : public Event {
public:
    static constexpr const char* FIX_CLICK = "FIX_CLICK";
    static constexpr const char* RELEASE_CLICK = "RELEASE_CLICK";
    static constexpr const char* GO_WAREHOUSE = "GO_WAREHOUSE";

    explicit GoodsEvent(std::string type, bool bubbles = false, bool cancelable = false,
                        Ref<CommodityVO> commodity = {})
        : Event(std::move(type), bubbles, cancelable), commodity(std::move(commodity)) {}

    Ref<CommodityVO> commodity;
};

} // namespace qm
