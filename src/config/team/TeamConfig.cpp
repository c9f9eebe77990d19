/*
 * Loads the clan rules and derives enlargement choices and costs.
 */
#include "config/team/TeamConfig.h"

namespace qm {

RECORD_TABLE(TeamVO)

void TeamConfig::init(ByteArray& file) {
    BaseConfig::init(file);
    // Without the row, the previous rules_ object stays, so rules() can always dereference it.
    if (Ref<TeamVO> row = getVO("0")) instance().rules_ = row;
}

List<std::string> TeamConfig::expandArr() {
    const std::string& choices = rules().expandArr;
    return choices.empty() ? List<std::string>() : List<std::string>::of(split(choices, ","));
}

int32_t TeamConfig::expandCost(int32_t members) {
    if (expandStep() == 0) return 0;
    // At 50 per 5 members, 20 members cost 200.
    return toInt32(double(expandGsCost()) * members / expandStep());
}

} // namespace qm
