/*
 * Turns a season's four text moments into numbers, parsing the text afresh on each call.
 */
#include "config/LadderSeasonConfig.h"

#include "util/DateUtil.h"

namespace qm {

RECORD_TABLE(LadderSeasonVO)

namespace {
// A moment left empty becomes 0 and never reaches the parser.
double momentOf(const std::string& text) { return text.empty() ? 0 : DateUtil::str2Time(text); }
} // namespace

double LadderSeasonVO::starttimestamp() const { return momentOf(starttime); }
double LadderSeasonVO::endtimestamp() const { return momentOf(endtime); }
double LadderSeasonVO::exstarttimestamp() const { return momentOf(exstarttime); }
double LadderSeasonVO::exendtimestamp() const { return momentOf(exendtime); }

} // namespace qm
