#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// What a level of the clan's activity gives.
struct TeamGiftVO : Record {
    static constexpr int32_t NORMAL = 0, SPECIAL = 1;

    int32_t lv = 0;
    int32_t type = NORMAL;
    std::string gift;    // see `AwardVO`
    std::string entTime; // not used
    RECORD(TeamGiftVO, (Record), (lv, type, gift, entTime))
};

class TeamGiftConfig : public BaseConfig<TeamGiftConfig, TeamGiftVO> {
public:
    static constexpr std::string_view orderKey = "";
    static Ref<TeamGiftVO> getNormalAwardByLv(int32_t lv), getSpecialAwardByLv(int32_t lv); // the first, or none
};

} // namespace qm
