/*
 * Rows for seasons, ordered by id, whose start and end are plain strings that must be parsed
 * before use as times.
 */
#pragma once
#include "config/BaseConfig.h"

namespace qm {

struct TeamSeasonVO : Record {
    int32_t id = 0;
    std::string starttime, endtime;
    RECORD(TeamSeasonVO, (Record), (id, starttime, endtime))
};

class TeamSeasonConfig : public BaseConfig<TeamSeasonConfig, TeamSeasonVO> {
public:
    static constexpr std::string_view orderKey = "id";
};

} // namespace qm
