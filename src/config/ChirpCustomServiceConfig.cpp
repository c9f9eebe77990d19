#include "config/ChirpCustomServiceConfig.h"

namespace qm {

RECORD_TABLE(ChirpCsVO)

} // namespace qm
