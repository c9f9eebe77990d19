#include "config/team/TeamActiveAddConfig.h"

namespace qm {

RECORD_TABLE(TeamActiveAddVO)

} // namespace qm
