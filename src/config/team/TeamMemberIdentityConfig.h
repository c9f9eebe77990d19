#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// What a member's own activity makes of the member.
struct TeamMemberIdentityVO : Record {
    int32_t identity = 0;
    int32_t active = 0; // that it needs
    RECORD(TeamMemberIdentityVO, (Record), (identity, active))
};

class TeamMemberIdentityConfig : public BaseConfig<TeamMemberIdentityConfig, TeamMemberIdentityVO> {
public:
    static constexpr std::string_view orderKey = "identity";
    static std::vector<Ref<TeamMemberIdentityVO>> getAll() { return rows(); }
    static std::string getIdentityName(int32_t id);
};

} // namespace qm
