#pragma once
#include "config/AwardVO.h"
#include "config/BaseConfig.h"

namespace qm {

/// A reward for signing in on so many days of a month.
struct DailyVO : Record {
    static constexpr int32_t TOTAL = 1; // `at`

    int32_t em = 0;  // month, 1 to 12
    int32_t ad = 0;  // days
    int32_t at = 0;  // counted in total, or in a row
    std::string ag;  // see `AwardVO`
    std::string vag; // not shown

    std::vector<AwardItem> agArray() const { return awardItems(ag); }
    std::vector<AwardItem> vagArray() const { return awardItems(vag); }

    RECORD(DailyVO, (Record), (em, ad, at, ag, vag))
};

class DailyConfig : public BaseConfig<DailyConfig, DailyVO> {
public:
    static constexpr std::string_view orderKey = "id"; // which no row has
    /// A month without rewards has those of the latest one that there is.
    static std::vector<Ref<DailyVO>> ofMonth(int32_t month);
};

} // namespace qm
