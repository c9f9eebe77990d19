#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace qm {

/// Returns the text on what is left of the 20 seconds in which a result can be read; null when they are over.
std::optional<std::string> timeLeft(int64_t elapsed); // ms

} // namespace qm
