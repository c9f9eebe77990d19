/*
 * Decides by server time whether an offer runs, and derives a limited offer's tag from its type.
 */
#include "config/LimitPropsConfig.h"

#include "hub/QMGameEngine.h"
#include "util/DateUtil.h"

namespace qm {

RECORD_TABLE(CommodityLimitVO)
RECORD_TABLE(CommodityLimitNumVO)

namespace {
double momentOf(const std::string& text, double& kept) {
    // Not-a-number marks a moment not parsed yet; once one is kept, later changes to the text are
    // not seen.
    if (std::isnan(kept)) kept = DateUtil::str2Time(text);
    return kept;
}
} // namespace

double CommodityLimitVO::startTime() const { return momentOf(starttime, startTime_); }
double CommodityLimitVO::endTime() const { return momentOf(endtime, endTime_); }
bool CommodityLimitVO::isValid() const {
    double now = QMGameEngine::getServerTime();
    return startTime() <= now && now <= endTime();
}

void CommodityLimitNumVO::setType(int32_t value) {
    type = value;
    // Replaces any tag set before, so the type has the last word.
    tag = type == 1 ? 6 : 7;
}

} // namespace qm
