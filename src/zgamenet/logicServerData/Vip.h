#pragma once
#include "platform/data/Record.h"

#include <cmath>

// The game's own membership and the rewards of the messaging platform's (packages `vip`, `amber`).
namespace qm {

/// Reply to "GetVipInfo", which goes without a body.
struct VI : Record {
    int32_t vipquality = 0;    // advance level
    int32_t vippoint = 0;      // membership points
    double vipExpire = NAN;    // end time
    double vipTopExpire = NAN; // end time of the top level
    RECORD(VI, (Record), (vipquality, vippoint, vipExpire, vipTopExpire))
};

/// Request: opens the membership.
struct VB : Record {
    static constexpr const char* serverletName = "VipBegin";

    int32_t m = 0; // months
    RECORD(VB, (Record), (m))
};

/// Reply to "VipBegin".
struct VBRe : Record {
    int32_t r = 0; // 99 opened
    RECORD(VBRe, (Record), (r))
};

/// Request: the price of renewing.
struct VRC : Record {
    static constexpr const char* serverletName = "GetVipRenewCost";

    int32_t month = 0; // months
    RECORD(VRC, (Record), (month))
};

/// Reply to "GetVipRenewCost".
struct VRCRe : Record {
    int32_t cost = 0;
    RECORD(VRCRe, (Record), (cost))
};

/// Request.
struct VR : Record {
    static constexpr const char* serverletName = "VipRenew";

    int32_t m = 0; // months
    RECORD(VR, (Record), (m))
};

/// Reply to "VipRenew".
struct VRRe : Record {
    int32_t r = 0;             // 99 renewed
    double viptopexpire = NAN; // new end time of the top level
    double vipexpire = NAN;    // new end time
    RECORD(VRRe, (Record), (r, viptopexpire, vipexpire))
};

/// Request: the price of an advance level.
struct VUC : Record {
    static constexpr const char* serverletName = "GetVipUpgradeCost";

    int32_t to = 0;
    RECORD(VUC, (Record), (to))
};

/// Reply to "GetVipUpgradeCost".
struct VUCRe : Record {
    int32_t cost = 0;
    RECORD(VUCRe, (Record), (cost))
};

/// Request: the next advance level.
struct VU : Record {
    static constexpr const char* serverletName = "VipUpgrade";

    int32_t to = 0;
    RECORD(VU, (Record), (to))
};

/// Reply to "VipUpgrade".
struct VURe : Record {
    int32_t r = 0;       // 99 upgraded
    int32_t quality = 0; // new advance level
    double time = NAN;   // new end time
    RECORD(VURe, (Record), (r, quality, time))
};

/// Reply to "GetVipTopOpenCost", which goes without a body.
struct VOCRe : Record {
    int32_t cost = 0; // of the top level
    RECORD(VOCRe, (Record), (cost))
};

/// Reply to "VipToTopQuality", which goes without a body.
struct VTQ : Record {
    int32_t result = 0;     // 99 the top level is reached
    double vipexpire = NAN; // its end time
    RECORD(VTQ, (Record), (result, vipexpire))
};

/// Request: the next membership level.
struct VLU : Record {
    static constexpr const char* serverletName = "VipToNextLevel";

    int32_t to = 0;
    RECORD(VLU, (Record), (to))
};

/// Reply to "VipToNextLevel".
struct VLURe : Record {
    int32_t r = 0; // 99 reached
    RECORD(VLURe, (Record), (r))
};

/// Request: the level's gift.
struct GVG : Record {
    static constexpr const char* serverletName = "GetVipGift";

    int32_t quality = 0; // advance level
    RECORD(GVG, (Record), (quality))
};

/// Reply to "GetVipGift".
struct GVGRe : Record {
    int32_t flag = 0; // 99 received; 1 to 3 each a reason of its own
    int32_t slot = 0; // item slot of the gift
    RECORD(GVGRe, (Record), (flag, slot))
};

/// Request: a reward of the messaging platform's membership.
struct VRev : Record {
    static constexpr const char* serverletName = "ReceiveAmberServlet";
    static constexpr int32_t DAILY_AWARD = 0;
    static constexpr int32_t LEVEL_AWARD = 1;
    static constexpr int32_t YEAR_AWARD = 2;
    static constexpr int32_t FRESHER_AWARD = 3;

    int32_t gainType = 0; // one of the constants
    RECORD(VRev, (Record), (gainType))
};

/// Reply to "ReceiveAmberServlet".
struct VRevRe : Record {
    int32_t stat = 0; // 0 received, -1 already received, else warehouse full
    RECORD(VRevRe, (Record), (stat))
};

} // namespace qm
