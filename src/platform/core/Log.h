#pragma once
#include <string_view>

/// Lines for developers: time, worker and text to stderr, from any thread. Settings and secrets never reach it.
namespace Log {
enum class Level { debug, info, warning, error };

void line(Level level, std::string_view text);
inline void debug(std::string_view text) { line(Level::debug, text); }
inline void info(std::string_view text) { line(Level::info, text); }
inline void warning(std::string_view text) { line(Level::warning, text); }
inline void error(std::string_view text) { line(Level::error, text); }

/// Lines below this level are dropped; `info` at first.
void setLevel(Level level);
/// How this thread's lines are marked ("main", "logic", "sample" ...).
void nameThread(std::string_view name);
} // namespace Log
