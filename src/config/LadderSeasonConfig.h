#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// A season of the ranked ladder. Moments are local, "2014-1-31 18:00:00".
struct LadderSeasonVO : Record {
    int32_t id = 0;
    std::string starttime, endtime;
    std::string exstarttime, exendtime; // when its king weapons are sold
    double starttimestamp() const, endtimestamp() const, exstarttimestamp() const, exendtimestamp() const;

    RECORD(LadderSeasonVO, (Record), (id, starttime, endtime, exstarttime, exendtime))
};

class LadderSeasonConfig : public BaseConfig<LadderSeasonConfig, LadderSeasonVO> {
public:
    static constexpr std::string_view orderKey = "id";
};

} // namespace qm
