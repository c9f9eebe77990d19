/*
 * Provides the identity table and its localized names, keyed "identity" plus the id.
 */
#include "config/team/TeamMemberIdentityConfig.h"

#include "config/LanManager.h"

namespace qm {

RECORD_TABLE(TeamMemberIdentityVO)

std::string TeamMemberIdentityConfig::getIdentityName(int32_t id) { return lang("identity" + toText(id)); }

} // namespace qm
