#pragma once
#include "platform/data/Record.h"

// Achievements (package `achi`).
namespace qm {

struct Achi;
struct PropsInfo;
struct WeaponInfo;

/// Reply to "GetAchievementInfo", which goes without a body.
struct GetAchiRe : Record {
    List<Ref<Achi>> achi;
    int32_t p = 0; // achievement points
    RECORD(GetAchiRe, (Record), (achi, p))
};

/// One achievement.
struct Achi : Record {
    int32_t id = 0;
    int32_t pgr = 0; // progress
    int32_t st = 0;
    RECORD(Achi, (Record), (id, pgr, st))
};

/// Push: achievements were completed.
struct CpAchiRe : Record {
    int32_t pt = 0; // achievement points now
    List<int32_t> id;
    RECORD(CpAchiRe, (Record), (pt, id))
};

/// Known to the server; nothing here posts it.
struct AchiReward : Record {
    static constexpr const char* servletName = "AchieveReward";

    int32_t id = 0;
    RECORD(AchiReward, (Record), (id))
};

/// Its reply; lists as in GetRewardRe.
struct AchiRewardRe : Record {
    int32_t r = 0;
    List<int32_t> ws;
    List<Ref<WeaponInfo>> w;
    List<int32_t> ds;
    List<Ref<PropsInfo>> d;
    RECORD(AchiRewardRe, (Record), (r, ws, w, ds, d))
};

} // namespace qm
