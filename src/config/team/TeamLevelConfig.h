#pragma once
#include "config/BaseConfig.h"

namespace qm {

struct TeamLevelVO : Record {
    int32_t lv = 0;
    int32_t honor = 0; // that reaches it
    int32_t buff = 0;  // not used
    RECORD(TeamLevelVO, (Record), (lv, honor, buff))
};

/// The levels that a clan reaches by honour, ascending.
class TeamLevelConfig : public BaseConfig<TeamLevelConfig, TeamLevelVO> {
public:
    static constexpr std::string_view orderKey = "lv";
    static std::vector<Ref<TeamLevelVO>> getAll() { return rows(); }
    static std::vector<int32_t> getAllLevel(), getAllHonors();
    static int32_t getHonorByLv(int32_t lv);    // 0 for an unknown level
    static int32_t getLvByHonor(int32_t honor); // 0 below the first one
};

} // namespace qm
