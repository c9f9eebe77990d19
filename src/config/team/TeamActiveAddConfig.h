/*
 * Declares a table that pairs each num with a pnt value, with num as its order key.
 */
#pragma once
#include "config/BaseConfig.h"

namespace qm {

struct TeamActiveAddVO : Record {
    int32_t num = 0;
    double pnt = 0;
    RECORD(TeamActiveAddVO, (Record), (num, pnt))
};

class TeamActiveAddConfig : public BaseConfig<TeamActiveAddConfig, TeamActiveAddVO> {
public:
    static constexpr std::string_view orderKey = "num";
};

} // namespace qm
