#include "config/race/RaceModeConfig.h"

namespace qm {

RECORD_TABLE(RaceModeVO)

} // namespace qm
