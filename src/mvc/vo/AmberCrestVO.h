#pragma once
#include "platform/core/Object.h"

#include <string>

class Clip;

namespace qm {

/// The badge of the messaging platform's membership.
class AmberCrestVO : public Object {
public:
    explicit AmberCrestVO(int32_t member = 0, int32_t level = 0, int32_t yearly = 0, int32_t high = 0)
        : isAmber(member != 0), level(level), isHigh(high != 0), isYear(yearly != 0) {}

    bool isAmber;
    int32_t level;
    bool isHigh, isYear;

    std::string assetName() const; // "" without membership
    Ref<Clip> icon() const;
};

} // namespace qm
