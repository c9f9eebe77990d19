#include "config/ChirpBindingConfig.h"

namespace qm {

RECORD_TABLE(ChirpAwardVO)

} // namespace qm
