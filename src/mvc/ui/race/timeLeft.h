#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace qm {

/// Of the 20 seconds in which a result can be read; none when they are over.
std::optional<std::string> timeLeft(int64_t elapsed); // ms

} // namespace qm
