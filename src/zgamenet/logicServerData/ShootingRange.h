#pragma once
#include "platform/data/Record.h"

// The shooting range: bullets fired at a wheel of awards, parts exchanged for goods (package `shootingRange`).
namespace qm {

struct LtI;
struct UserID;

/// Reply: the player's range.
struct RIRe : Record {
    static constexpr const char* serverletName = "GetRangeInfo";

    int32_t tnb = 0; // normal bullets
    int32_t tgb = 0; // gold bullets
    int32_t tib = 0;
    int32_t tzb = 0;
    int32_t t = 0;
    int32_t wb = 0;    // weapon parts
    List<double> wcds; // end of each exchange item's cool-down
    int32_t dgbu = 0;  // gold bullets that may still be fired
    RECORD(RIRe, (Record), (tnb, tgb, tib, tzb, t, wb, wcds, dgbu))
};

/// Request: fires.
struct UsB : Record {
    static constexpr const char* serverletName = "UseBullet";

    bool isAll = false; // all bullets at once
    RECORD(UsB, (Record), (isAll))
};

/// Reply to "UseBullet".
struct UsBRe : Record {
    int32_t sts = 0;  // 0 and 2 fired, 1 refused, 3 no gold bullet may be fired
    List<int32_t> os; // awards won and delivered
    List<int32_t> ds; // awards won for which the warehouse had no room
    RECORD(UsBRe, (Record), (sts, os, ds))
};

/// Request: exchanges parts.
struct UsWp : Record {
    static constexpr const char* serverletName = "UseWpParts";

    int32_t id = 0; // exchange item, from 1
    RECORD(UsWp, (Record), (id))
};

/// Reply to "UseWpParts".
struct UsWpRe : Record {
    int32_t sts = 0; // 0 exchanged, 1 and 2 refused, 3 cooling down, 4 exchanged into a full warehouse
    RECORD(UsWpRe, (Record), (sts))
};

/// Request: buys bullets.
struct BuyB : Record {
    static constexpr const char* serverletName = "BuyRangeProps";

    int32_t id = 0; // goods id
    int32_t n = 0;  // price index
    RECORD(BuyB, (Record), (id, n))
};

/// Reply to "BuyRangeProps".
struct BuyBRe : Record {
    int32_t sts = 0; // 0 bought
    RECORD(BuyBRe, (Record), (sts))
};

/// Reply: the recent winners.
struct LtRe : Record {
    static constexpr const char* serverletName = "GetLotteryAnno";

    List<Ref<LtI>> l;
    RECORD(LtRe, (Record), (l))
};

/// One of them.
struct LtI : Record {
    int32_t r = 0;
    int32_t t = 0;  // 1 an award of the wheel, 2 an exchange item
    std::string n;  // name
    int32_t sn = 0; // number of the award or item, from 1
    Ref<UserID> ac;
    RECORD(LtI, (Record), (r, t, n, sn, ac))
};

/// Reply: free draws.
struct BuRe : Record {
    static constexpr const char* serverletName = "GetFreeButInfo";

    int32_t bn = 0; // draws waiting
    int32_t wn = 0;
    int32_t lt = 0; // above 0: leaving the page asks for confirmation
    RECORD(BuRe, (Record), (bn, wn, lt))
};

/// Reply; nothing here asks for it.
struct RtRe : Record {
    static constexpr const char* serverletName = "GetRemainTime";

    int32_t t = 0;
    RECORD(RtRe, (Record), (t))
};

} // namespace qm
