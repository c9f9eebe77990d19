/*
 * Defines the event for actions on warehouse items: the type string names the action, `commodity`
 * the item it concerns and `index` the package. Either may be left at its default when the action
 * needs none.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

class CommodityVO;

/// The warehouse.
class WarehouseEvent : public Event {
public:
    static constexpr const char* DESTROY_CLICK = "DESTROY_CLICK";
    static constexpr const char* EQUIP_WEAPON_CLICK = "EQUIP_WEAPON_CLICK";
    // The value differs from the constant's name here, as it does for `USE_CLICK` and
    // `UNEQUIP_CLICK`, so listen by the constant and not by a string spelt like it.
    static constexpr const char* RENE_CLICK = "RENEWALS";
    static constexpr const char* EQUIP_ROLE_CLICK = "EQUIP_ROLE_CLICK";
    static constexpr const char* RESET_INDEX = "RESET_INDEX";
    static constexpr const char* USE_CLICK = "USE";
    static constexpr const char* UNEQUIP_CLICK = "UNEQUIP";
    static constexpr const char* KC_PACK = "KC_PACK";
    static constexpr const char* KC_WS = "KC_WS";
    static constexpr const char* FIX_ALL = "FIX_ALL";
    static constexpr const char* DELETE_ALL_TIMEOUT = "DELETE_ALL_TIMEOUT";
    static constexpr const char* SHOW_LOG = "SHOW_LOG";
    static constexpr const char* ENTER_CLICK = "ENTER_CLICK";
    static constexpr const char* CLICK_FINISH = "CLICK_FINISH";
    static constexpr const char* LAST_CLICK = "LAST_CLICK";
    static constexpr const char* CONFIRM_CLICK = "CONFIRM_CLICK";
    static constexpr const char* DEBLOCK_CLICK = "DEBLOCK_CLICK";
    static constexpr const char* COMFIRM_SUCCESS = "COMFIRM_SUCCESS";
    static constexpr const char* _DATA = "_DATA";
    static constexpr const char* CLOSE_CLICK = "CLOSE_CLICK";

    // The commodity comes before the two flags, unlike in `ToolEvent`, where the payload is last.
    explicit WarehouseEvent(std::string type, Ref<CommodityVO> commodity = {}, bool bubbles = false,
                            bool cancelable = false, int32_t index = 0)
        : Event(std::move(type), bubbles, cancelable), commodity(std::move(commodity)), index(index) {}

    Ref<CommodityVO> commodity;
    // The default 0 therefore names no package.
    int32_t index; // package, from 1
};

} // namespace qm
