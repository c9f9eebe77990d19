#pragma once
#include "platform/loop/EventLoop.h"

#include <chrono>
#include <functional>
#include <string>

/// The health check: walks the roads that the client stands on, against a running server and without a window.
namespace check {

/// Turns the loop until the condition holds; throws, with what was awaited, when it takes too long.
template <class Condition>
void await(const std::string& what, Condition condition, int seconds = 20) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) throw Error("waited in vain for " + what);
        EventLoop::current().turn(10);
    }
}
inline void expect(bool holds, const std::string& what) {
    if (!holds) throw Error(what);
}

// Each throws when its road is blocked.
void storage();
void extension();
void resources();
void serverTime();
void battleRelay();
void lostRelay();
void logicWorker();

void runWorker(); // what the program's other workers do
inline constexpr const char* STORED = "healthCheck";
std::string storedTextSeenByWorker(); // it has its own connection to the file

} // namespace check
