/*
 * Picks the rows of one award type by scanning the whole table on each call; the result keeps the
 * file's order and is empty when no row matches.
 */
#include "config/AmberConfig.h"

namespace qm {

RECORD_TABLE(AmberAwardVO)

std::vector<Ref<AmberAwardVO>> AmberConfig::getDailyAward() {
    return rowsWith(&AmberAwardVO::type, AmberAwardVO::DAILY);
}
std::vector<Ref<AmberAwardVO>> AmberConfig::getYearAward() { return rowsWith(&AmberAwardVO::type, AmberAwardVO::YEAR); }
std::vector<Ref<AmberAwardVO>> AmberConfig::getFresherAward() {
    return rowsWith(&AmberAwardVO::type, AmberAwardVO::FRESHER);
}
std::vector<Ref<AmberAwardVO>> AmberConfig::getLevelUpAward() {
    return rowsWith(&AmberAwardVO::type, AmberAwardVO::LEVEL_UP);
}

} // namespace qm
