#include "mvc/ui/race/timeLeft.h"

#include "config/LanManager.h"

namespace qm {

/// Returns null as soon as 0 seconds are left, because the panel closes then.
std::optional<std::string> timeLeft(int64_t elapsed) {
    constexpr int64_t seconds = 20;
    const int64_t left = seconds - (elapsed + 999) / 1000;
    if (left <= 0) return {};
    return toText(left) + lang("second");
}

} // namespace qm
