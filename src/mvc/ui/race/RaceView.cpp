#include "mvc/ui/race/RaceView.h"

namespace qm {

RECORD_TABLE(RaceView)

} // namespace qm
