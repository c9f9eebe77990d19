#pragma once
#include "config/BaseConfig.h"

namespace qm {

struct TeamActiveLevelVO : Record {
    int32_t activeLv = 0;   // from 1
    int32_t teamActive = 0; // that reaches it
    RECORD(TeamActiveLevelVO, (Record), (activeLv, teamActive))
};

/// The levels that a clan reaches by its activity, ascending.
class TeamActiveLevelConfig : public BaseConfig<TeamActiveLevelConfig, TeamActiveLevelVO> {
public:
    static constexpr std::string_view orderKey = "activeLv";
    static std::vector<Ref<TeamActiveLevelVO>> getAll() { return rows(); }
    static std::vector<int32_t> getAllLevel(), getAllActives();
    static int32_t getActiveByLv(int32_t lv);     // 0 for an unknown level
    static int32_t getLvByActive(int32_t active); // 0 below the first one
};

} // namespace qm
