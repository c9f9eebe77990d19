/*
 * Carries a choice or a typed gift code out of the activity screens. The constructor takes only
 * data, so a sender sets title, index, selectType and code on the event afterwards.
 */
#pragma once
#include "platform/core/Value.h"
#include "platform/loop/Event.h"

namespace qm {

/// The activity screens.
class ActEvent : public Event {
public:
    static constexpr const char* ACT_TYPE_CLICK = "ACT_TYPE_CLICK";
    static constexpr const char* EXCHNAGE_GIFT = "EXCHNAGE_GIFT";

    explicit ActEvent(std::string type, bool bubbles = false, bool cancelable = false, Value data = {})
        : Event(std::move(type), bubbles, cancelable), data(std::move(data)) {}

    Value data;
    std::string title;
    int32_t index = 0, selectType = 0;
    std::string code; // of a gift, as typed
};

} // namespace qm
