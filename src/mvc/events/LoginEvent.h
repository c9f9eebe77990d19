/*
 * Carries what was typed on the login screen to its listener. Account and password have no
 * defaults, so a sender has to pass both, even with REG_CLICK.
 */
#pragma once
#include "platform/loop/Event.h"

namespace qm {

/// The login screen.
class LoginEvent : public Event {
public:
    static constexpr const char* LOGIN_CLICK = "LOGIN_CLICK";
    static constexpr const char* REG_CLICK = "REG_CLICK";

    explicit LoginEvent(std::string type, std::string account, std::string password, bool bubbles = false,
                        bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable), account(std::move(account)), password(std::move(password)) {}

    std::string account, password; // as typed
};

} // namespace qm
