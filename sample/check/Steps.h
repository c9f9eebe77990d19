#pragma once
#include "platform/loop/EventLoop.h"

#include <chrono>
#include <functional>
#include <string>

/// The health check: tries what the client relies on, against a running server and without a window.
namespace check {

/// Runs the event loop until the condition holds. Throws after `seconds`. `what` describes the condition in the error.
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

// The steps of the check. Each throws if it fails.
void storage();
void extension();
void resources();
void serverTime();
void battleRelay();
void lostRelay();
void logicWorker();

void runWorker(); // the main function of this program's workers (threads)
inline constexpr const char* STORED = "healthCheck";
std::string storedTextSeenByWorker(); // the text under `STORED`, as a worker reads it

} // namespace check
