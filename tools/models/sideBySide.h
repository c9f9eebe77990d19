#pragma once
#include <algorithm>
#include <atomic>
#include <exception>
#include <thread>
#include <vector>

/// Calls `make(0)` to `make(count - 1)` on all cores. If one throws, its exception is rethrown after all have ended.
template <class Make>
void sideBySide(size_t count, Make&& make) {
    std::atomic<size_t> next = 0;
    std::vector<std::exception_ptr> errors(count);
    auto work = [&] {
        for (size_t i; (i = next++) < count;) {
            try {
                make(i);
            } catch (...) { errors[i] = std::current_exception(); }
        }
    };
    {
        std::vector<std::jthread> helpers;
        for (size_t i = 1; i < std::min<size_t>(count, std::thread::hardware_concurrency()); ++i)
            helpers.emplace_back(work);
        work();
    }
    for (const std::exception_ptr& error : errors)
        if (error) std::rethrow_exception(error);
}
