#pragma once
#include "config/AwardVO.h"
#include "config/BaseConfig.h"

namespace qm {

/// A reward for members of the messaging platform.
struct AmberAwardVO : Record {
    static constexpr int32_t DAILY = 1, YEAR = 2, FRESHER = 3, LEVEL_UP = 4;

    int32_t type = 0;
    int32_t level = 0; // of the membership; for LEVEL_UP of the player
    std::string pool;  // see `AwardVO`
    std::vector<AwardItem> awards() const { return awardItems(pool); }

    RECORD(AmberAwardVO, (Record), (type, level, pool))
};

class AmberConfig : public BaseConfig<AmberConfig, AmberAwardVO> {
public:
    static constexpr std::string_view orderKey = "";
    static std::vector<Ref<AmberAwardVO>> getDailyAward(), getYearAward(), getFresherAward(), getLevelUpAward();
};

} // namespace qm
