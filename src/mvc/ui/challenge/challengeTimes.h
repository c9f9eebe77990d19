#pragma once
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"

#include <optional>

namespace qm {

/// Minutes and seconds, as in "01:05".
inline std::string challengeTime(int32_t seconds) {
    const auto twoDigits = [](int32_t number) { return (number < 10 ? "0" : "") + toText(number); };
    return twoDigits(seconds / 60) + ":" + twoDigits(seconds % 60);
}

/// The medal that a time earns: 0 gold, 1 silver, 2 copper.
inline std::optional<size_t> medalOf(const ChallengeLevel& challenge, int32_t seconds) {
    for (size_t medal = 0; medal < challenge.times.size() && seconds > 0; ++medal)
        if (seconds <= toInt32(challenge.times[medal])) return medal;
    return {};
}

} // namespace qm
