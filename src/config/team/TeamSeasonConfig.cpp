#include "config/team/TeamSeasonConfig.h"

namespace qm {

RECORD_TABLE(TeamSeasonVO)

} // namespace qm
