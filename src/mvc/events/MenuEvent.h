/*
 * Reports which entry of the top menus was clicked. It adds no fields to Event, so a listener has
 * only the type to go by, and a new entry needs a new constant.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// The top menus.
class MenuEvent : public Event {
public:
    static constexpr const char* RETURN_CLICK = "RETURN_CLICK";
    static constexpr const char* STORE_CLICK = "STORE_CLICK";
    static constexpr const char* INFO_CLICK = "INFO_CLICK";
    static constexpr const char* WAREHOUSE_CLICK = "WAREHOUSE_CLICK";
    static constexpr const char* ACHI_CLICK = "ACHI_CLICK";
    // HallEvent has a SET_CLICK with the same text, so a listener registered for one type name
    // would match either event.
    static constexpr const char* SET_CLICK = "SET_CLICK";
    static constexpr const char* TASK_CLICK = "TASK_CLICK";
    static constexpr const char* TOP_CLICK = "TOP_CLICK";
    static constexpr const char* ACT_CLICK = "ACT_CLICK";
    static constexpr const char* VIP_CLICK = "VIP_CLICK";
    static constexpr const char* SHOOTING_CLICK = "SHOOTING_CLICK";
    static constexpr const char* MAIL_CLICK = "MAIL_CLICK";
    static constexpr const char* TEAM_CLICK = "TEAM_CLICK";
    static constexpr const char* AMBER_CLICK = "AMBER_CLICK";
    static constexpr const char* PRODUCE_CLICK = "PRODUCE_CLICK";
    static constexpr const char* CHIRP_BONDING_CLICKED = "CHIRP_BONDING_CLICKED";
    static constexpr const char* CHIRP_CUSTOMER_CLICK = "CHIRP_CUSTOMER_CLICK";

    // Events don't bubble by default: a sender has to ask for it if the parents of the menu are to
    // hear the click.
    explicit MenuEvent(std::string type, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable) {}
};

} // namespace qm
