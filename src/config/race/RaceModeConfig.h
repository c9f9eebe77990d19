#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// A grade of competitions.
struct RaceModeVO : Record {
    int32_t id = 0;
    std::string name; // its text is "race_" and this
    uint32_t color = 0;
    RECORD(RaceModeVO, (Record), (id, name, color))
};

class RaceModeConfig : public BaseConfig<RaceModeConfig, RaceModeVO> {
public:
    static constexpr std::string_view orderKey = "id";
};

} // namespace qm
