#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// The king weapons of a ladder season.
struct SeasonKingWpVO : Record {
    int32_t sn = 0; // season
    std::string wps;
    const List<std::string>& wpArray() const { return wps_.of(wps); }

    RECORD(SeasonKingWpVO, (Record), (sn, wps))

private:
    RowEntries wps_;
};

class SeasonKingWpConfig : public BaseConfig<SeasonKingWpConfig, SeasonKingWpVO> {
public:
    static constexpr std::string_view orderKey = "sn";
    static int32_t getWeaponSeason(int32_t wid); // the first with that weapon; -1
};

} // namespace qm
