#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace qm {

/// Returns the countdown's text for a result panel, which stays open for 20 seconds; null when they are over.
std::optional<std::string> timeLeft(int64_t elapsed); // ms

} // namespace qm
