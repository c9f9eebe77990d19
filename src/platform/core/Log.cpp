/*
 * Puts local time, thread name and level before a message and writes it to stderr, unless its
 * level lies below a threshold that all threads share.
 */
#include "platform/core/Log.h"

#include <atomic>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <string>

namespace {
std::atomic<Log::Level> lowest{Log::Level::info};
// A thread that never calls `nameThread` is marked "main" too.
thread_local std::string threadName = "main";
constexpr const char* levelNames[] = {"debug", "info", "warning", "error"};
} // namespace

void Log::setLevel(Level level) { lowest = level; }
void Log::nameThread(std::string_view name) { threadName = name; }

void Log::line(Level level, std::string_view text) {
    if (level < lowest) return;
    auto now = std::chrono::system_clock::now();
    std::time_t seconds = std::chrono::system_clock::to_time_t(now);
    // Only the part within the second: 1700000000123 ms since the epoch leaves 123.
    auto ms = std::chrono::duration_cast<std::chrono::milliseconds>(now.time_since_epoch()).count() % 1000;
    std::tm local{};
    localtime_r(&seconds, &local);
    char stamp[32];
    std::snprintf(stamp, sizeof stamp, "%02d:%02d:%02d.%03d", local.tm_hour, local.tm_min, local.tm_sec,
                  static_cast<int>(ms));
    // The level serves as index, so `levelNames` must keep the order of the enum.
    std::string out = std::string(stamp) + " " + threadName + " " + levelNames[static_cast<int>(level)] + ": ";
    out.append(text).push_back('\n');
    std::fwrite(out.data(), 1, out.size(), stderr); // one call a line, so that threads do not mix theirs
}
