/*
 * Carries the account and password to register. Unlike in LoginEvent they come after the flags and
 * default to empty, so a sender can leave them out unnoticed.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// The registration screen.
class RegsiterEvent : public Event {
public:
    static constexpr const char* REG_OK_CLICK = "REG_OK_CLICK";

    explicit RegsiterEvent(std::string type, bool bubbles = false, bool cancelable = false, std::string account = "",
                           std::string pwd = "")
        : Event(std::move(type), bubbles, cancelable), account(std::move(account)), pwd(std::move(pwd)) {}

    std::string account, pwd; // to register
};

} // namespace qm
