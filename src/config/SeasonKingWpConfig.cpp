/*
 * Searches the season rows in turn, comparing the weapon id as text with the row's entries.
 */
#include "config/SeasonKingWpConfig.h"

namespace qm {

RECORD_TABLE(SeasonKingWpVO)

int32_t SeasonKingWpConfig::getWeaponSeason(int32_t wid) {
    for (const auto& season : rows())
        if (season->wpArray().contains(toText(wid))) return season->sn;
    return -1;
}

} // namespace qm
