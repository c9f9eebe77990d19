/*
 * Carries requests from the shooting range's screens, and the reward of a shot, to their
 * listeners. The constructor takes no payload: a sender sets the fields its type uses.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

class ShootChangeItemVO;
struct UsBRe;

/// The shooting range.
class ShootingRangeEvent : public Event {
public:
    static constexpr const char* GET_RANGE_INFO = "GET_RANGE_INFO";
    static constexpr const char* SHOW_ANNO = "SHOW_ANNO";
    static constexpr const char* USE_BULLET = "USE_BULLET";
    static constexpr const char* BUY_BULLET = "BUY_BULLET";
    static constexpr const char* SHOW_RULE = "SHOW_RULE";
    static constexpr const char* GET_AWARD = "GET_AWARD";
    static constexpr const char* CHANGE_WP_PARTS = "CHANGE_WP_PARTS";
    static constexpr const char* GET_REMAIN_TIME = "GET_REMAIN_TIME";

    // Bubbles by default, unlike most events of the lobby, so parents of the sender hear it too.
    explicit ShootingRangeEvent(std::string type, bool bubbles = true, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable) {}

    int32_t id = 0, num = 0;
    bool isAll = false; // goes on firing
    // This and the reward are empty until set.
    Ref<ShootChangeItemVO> changeItem;
    Ref<UsBRe> reward; // of the last shot
};

} // namespace qm
