#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// Awards that tasks are exchanged for.
class ExchangeEvent : public Event {
public:
    static constexpr const char* EXCHANGE = "exchange";

    explicit ExchangeEvent(std::string type, bool bubbles = false, bool cancelable = false, int32_t kind = 0)
        : Event(std::move(type), bubbles, cancelable), kind(kind) {}

    int32_t kind; // index of the award
};

} // namespace qm
