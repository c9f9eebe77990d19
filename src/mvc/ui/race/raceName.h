#pragma once
#include <cstdint>
#include <string>

namespace qm {

/// Of a competition that the table lacks: that it is one.
std::string raceName(int32_t id);

} // namespace qm
