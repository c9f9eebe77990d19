/*
 * Looks up the name by id, and falls back to a general localised word when getVO() yields null.
 */
#include "mvc/ui/race/raceName.h"

#include "config/LanManager.h"
#include "config/race/RaceInfoConfig.h"

namespace qm {

std::string raceName(int32_t id) {
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(id);
    return race ? race->mc : lang("race_mode");
}

} // namespace qm
