#pragma once
#include "platform/loop/EventLoop.h"

#include <chrono>

/// Turns this thread's loop until the condition holds; false after five seconds.
template <class Condition>
bool turnUntil(Condition condition) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        EventLoop::current().turn(20);
    }
    return true;
}
