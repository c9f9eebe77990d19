#pragma once
#include <cstdint>
#include <string>

namespace qm {

/// Returns a competition's name. If the table lacks the competition, returns the word "赛事" (competition).
std::string raceName(int32_t id);

} // namespace qm
