#pragma once
#include "platform/loop/Event.h"

namespace qm {

class ConvertReward;

/// Rewards of the survival mode.
class SurvivalEvent : public Event {
public:
    static constexpr const char* NORMAL_SELECT = "NORMAL_SELECT";
    static constexpr const char* SPAECIAL_SELECT = "SPAECIAL_SELECT";
    static constexpr const char* CONVERT = "CONVERT";

    explicit SurvivalEvent(std::string type, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable) {}

    int32_t index = 0; // the chosen box
    int32_t t = 0;     // its type
    Ref<ConvertReward> cr;
};

} // namespace qm
