/*
 * Converts a reward's start and end texts into times, anew on each call.
 */
#include "config/race/RaceRewardConfig.h"

#include "util/DateUtil.h"

namespace qm {

RECORD_TABLE(RaceRewardVO)

double RaceRewardVO::starttimestamp() const { return DateUtil::str2Time(starttime); }
double RaceRewardVO::endtimestamp() const { return DateUtil::str2Time(endtime); }

} // namespace qm
