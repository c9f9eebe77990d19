#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// What it takes to found and enlarge a clan, and what it can gain in a day.
struct TeamVO : Record {
    int32_t createLv = 0;                     // player level of a founder
    int32_t createGsCost = 0;                 // of founding, in paid currency; 0: `createGbCost` counts
    int32_t createGbCost = 0;                 // in game coins
    int32_t initVolume = 0, maxVolume = 0;    // members
    int32_t expandStep = 0, expandGsCost = 0; // so many more members cost so much paid currency
    std::string expandArr;                    // choices of how many more
    int32_t teamDailyActiveLimit = 0, memberDailyActiveLimit = 0, teamDailyHonorLimit = 0;
    int32_t battleBaseActive = 0, battleWinBaseHonor = 0, battleLoseBaseHonor = 0; // what a battle brings

    RECORD(TeamVO, (Record),
           (createLv, createGsCost, createGbCost, initVolume, maxVolume, expandStep, expandGsCost, expandArr,
            teamDailyActiveLimit, memberDailyActiveLimit, teamDailyHonorLimit, battleBaseActive, battleWinBaseHonor,
            battleLoseBaseHonor))
};

/// A table of one row, whose fields it answers for. Without that row all are 0.
class TeamConfig : public BaseConfig<TeamConfig, TeamVO> {
public:
    static constexpr std::string_view orderKey = "";
    static void init(ByteArray& file);

    static int32_t createLv() { return rules().createLv; }
    static int32_t createGsCost() { return rules().createGsCost; }
    static int32_t createGbCost() { return rules().createGbCost; }
    static int32_t initVolume() { return rules().initVolume; }
    static int32_t maxVolume() { return rules().maxVolume; }
    static int32_t expandStep() { return rules().expandStep; }
    static int32_t expandGsCost() { return rules().expandGsCost; }
    static List<std::string> expandArr(); // none when the row has no choices
    static int32_t expandCost(int32_t members);
    static int32_t teamDailyActiveLimit() { return rules().teamDailyActiveLimit; }
    static int32_t memberDailyActiveLimit() { return rules().memberDailyActiveLimit; }
    static int32_t teamDailyHonorLimit() { return rules().teamDailyHonorLimit; }
    static int32_t battleBaseActive() { return rules().battleBaseActive; }
    static int32_t battleWinBaseHonor() { return rules().battleWinBaseHonor; }
    static int32_t battleLoseBaseHonor() { return rules().battleLoseBaseHonor; }

private:
    static const TeamVO& rules() { return *instance().rules_; }
    Ref<TeamVO> rules_ = make<TeamVO>();
};

} // namespace qm
