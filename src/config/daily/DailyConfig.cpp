#include "config/daily/DailyConfig.h"

namespace qm {

RECORD_TABLE(DailyVO)

} // namespace qm
