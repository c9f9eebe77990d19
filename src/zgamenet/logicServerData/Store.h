#pragma once
#include "platform/data/Record.h"

#include <cmath>

// Buying and renewing goods (package `store`).
namespace qm {

struct LmtProp;
struct WeaponInfo;

/// Request.
struct BuyWeapon : Record {
    static constexpr const char* serverletName = "BuyWeapon";

    int32_t id = 0;   // goods id
    int32_t idx = 0;  // price index
    int32_t type = 0; // 0 regular price list, 1 offer price list
    RECORD(BuyWeapon, (Record), (id, idx, type))
};

/// Why nothing is bought, as the replies say it.
struct BuyRefusal {
    enum : int32_t { NO_MONEY = 1, BAD_DATA = 2, FULL = 3, LEVEL = 4, LIMIT_USED = 7, SOLD_OUT = 8 };
};

/// Reply to "BuyWeapon".
struct BuyWeaponRe : Record {
    int32_t sts = 0; // 99 bought, 5 no offer any more, or a `BuyRefusal`
    double st = NAN; // start time of the new weapon
    int32_t slot = 0;
    RECORD(BuyWeaponRe, (Record), (sts, st, slot))
};

/// Request: an item; as BuyWeapon.
struct BuyDaoju : Record {
    static constexpr const char* serverletName = "BuyDaoju";

    int32_t id = 0;
    int32_t idx = 0;
    int32_t type = 0;
    RECORD(BuyDaoju, (Record), (id, idx, type))
};

/// Reply to "BuyDaoju".
struct BuyDaojuRe : Record {
    int32_t sts = 0; // as BuyWeaponRe, but 5 refused and 6 no offer any more
    int32_t slot = 0;
    RECORD(BuyDaojuRe, (Record), (sts, slot))
};

/// Request: a character or equipment; as BuyWeapon.
struct BuyEp : Record {
    static constexpr const char* serverletName = "BuyEquipment";

    int32_t id = 0;
    int32_t idx = 0;
    int32_t type = 0;
    RECORD(BuyEp, (Record), (id, idx, type))
};

/// Reply to "BuyEquipment".
struct BuyEpR : Record {
    int32_t sts = 0; // as BuyWeaponRe
    double st = NAN; // start time
    int32_t slot = 0;
    int32_t ie = 0; // worn state of new equipment
    RECORD(BuyEpR, (Record), (sts, st, slot, ie))
};

/// Request.
struct ReneWeapon : Record {
    static constexpr const char* serverletName = "RenewWeapon";

    int32_t slot = 0;
    int32_t idx = 0; // price index
    RECORD(ReneWeapon, (Record), (slot, idx))
};

/// Reply to "RenewWeapon".
struct ReneWeaponRe : Record {
    int32_t sts = 0; // 99 renewed, 1 unlawful, 2 no such weapon, 3 not ended, 4 no money
    double st = NAN; // new start time
    RECORD(ReneWeaponRe, (Record), (sts, st))
};

/// Request.
struct ReneEp : Record {
    static constexpr const char* serverletName = "RenewEquipment";

    int32_t slot = 0;
    int32_t idx = 0; // price index
    RECORD(ReneEp, (Record), (slot, idx))
};

/// Reply to "RenewEquipment".
struct ReneEpR : Record {
    int32_t sts = 0; // as ReneWeaponRe
    double st = NAN; // new start time
    RECORD(ReneEpR, (Record), (sts, st))
};

/// Request: the purchase of the new-player guide.
struct GdBy : Record {
    static constexpr const char* servletName = "GuideBuy";

    List<int32_t> g; // guide list
    int32_t wid = 0; // weapon to buy
    RECORD(GdBy, (Record), (g, wid))
};

/// Reply to "GuideBuy".
struct GdByR : Record {
    int32_t rt = 0; // 0 bought
    int32_t slot = 0;
    Ref<WeaponInfo> wp; // the new weapon
    RECORD(GdByR, (Record), (rt, slot, wp))
};

/// Reply: goods of limited number.
struct LmtPrpsIf : Record {
    static constexpr const char* serverletName = "GetLimitNumPropsInMarket";

    List<Ref<LmtProp>> lps;
    RECORD(LmtPrpsIf, (Record), (lps))
};

/// One of them.
struct LmtProp : Record {
    int32_t id = 0; // goods id
    int32_t rn = 0; // how many may still be bought
    RECORD(LmtProp, (Record), (id, rn))
};

/// Request: how many are left?
struct GPRN : Record {
    static constexpr const char* servletName = "GetPropRestNum";

    int32_t id = 0; // goods id
    RECORD(GPRN, (Record), (id))
};

/// Reply to "GetPropRestNum".
struct GPRNRe : Record {
    int32_t id = 0;
    int32_t num = 0;
    RECORD(GPRNRe, (Record), (id, num))
};

} // namespace qm
