#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// What can be had for the points of competitions.
struct RaceRewardVO : Record {
    int32_t ID = 0;
    int32_t catogory = 0; // tab that lists it, from 1
    int32_t propid = 0;
    double rewardtime = 0; // how many, or their days, -1 for ever
    int32_t numlimit = 0;  // -1: not to be had

    // --- Its price -----------------------------------------------------------------------------------------------
    int32_t score = 0, medal = 0, masterscore = 0; // glory points, medals, master points
    std::string month, week, day;                  // competitions, in one of which to come 1st, 2nd, 3rd; "0": none

    int32_t level = 0, viplevel = 0; // not used
    std::string starttime, endtime;

    const List<std::string>& f() const { return month_.of(month); }
    const List<std::string>& s() const { return week_.of(week); }
    const List<std::string>& t() const { return day_.of(day); }
    double starttimestamp() const, endtimestamp() const;

    RECORD(RaceRewardVO, (Record),
           (ID, catogory, propid, rewardtime, numlimit, score, medal, masterscore, month, week, day, level, viplevel,
            starttime, endtime))

private:
    RowEntries month_, week_, day_;
};

class RaceRewardConfig : public BaseConfig<RaceRewardConfig, RaceRewardVO> {
public:
    static constexpr std::string_view orderKey = "ID";
};

} // namespace qm
