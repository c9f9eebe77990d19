#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// What members of one identity get at a level of the clan's activity.
struct TeamActiveGiftVO : Record {
    int32_t id = 0;
    int32_t lv = 0;
    int32_t idt = 0;     // identity
    std::string gift;    // see `AwardVO`
    std::string entTime; // not used
    RECORD(TeamActiveGiftVO, (Record), (id, lv, idt, gift, entTime))
};

class TeamActiveGiftConfig : public BaseConfig<TeamActiveGiftConfig, TeamActiveGiftVO> {
public:
    static constexpr std::string_view orderKey = "id";
    static std::vector<Ref<TeamActiveGiftVO>> getNormalAwardByLv(int32_t lv); // all of that level
};

} // namespace qm
