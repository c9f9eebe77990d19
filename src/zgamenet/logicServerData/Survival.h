#pragma once
#include "platform/data/Record.h"

// Survival rewards in the lobby: the five boxes and the exchange of cards (packages `survival`, `survival/selectbox`).
namespace qm {

struct PropsInfo;
struct Rwd;
struct WeaponInfo;

/// Request: opens one of the five boxes.
struct OpenPveBox : Record {
    static constexpr const char* serlvetName = "PveOpenBox";

    int32_t type = 0; // reward box of the result, 1 to 5
    int32_t idx = 0;  // chosen box, 0 to 4
    int32_t flag = 0; // 1: a special choice, which costs gold
    RECORD(OpenPveBox, (Record), (type, idx, flag))
};

/// Reply to "PveOpenBox".
struct OpenPveBoxRe : Record {
    int32_t sts = 0; // 0 opened, 1 warehouse full, 2 no money
    int32_t len = 0;
    List<Ref<Rwd>> rwds; // what all five boxes held
    int32_t slot = 0;    // where the won goods went
    int32_t idx = 0;
    Ref<WeaponInfo> wp; // the won weapon, or
    Ref<PropsInfo> dj;  // the won item
    RECORD(OpenPveBoxRe, (Record), (sts, len, rwds, slot, idx, wp, dj))
};

/// What a box held.
struct Rwd : Record {
    int32_t id = 0; // goods id
    int32_t num = 0;
    RECORD(Rwd, (Record), (id, num))
};

/// Request: exchanges survival cards.
struct PveCrdExg : Record {
    static constexpr const char* servletName = "PveCardnetExchange";

    int32_t id = 0; // row of the exchange table
    RECORD(PveCrdExg, (Record), (id))
};

/// Reply to "PveCardnetExchange".
struct PveCrdExgR : Record {
    int32_t rt = 0; // 0 exchanged, 1 too few cards, 2 warehouse full
    int32_t slot = 0;
    Ref<WeaponInfo> wp; // the weapon received, or
    Ref<PropsInfo> dj;  // the item received
    RECORD(PveCrdExgR, (Record), (rt, slot, wp, dj))
};

/// Reply to "GetPveCarnet", which goes without a body.
struct PveCrt : Record {
    int32_t num = 0;    // the player's cards
    List<int32_t> rwdF; // for each row of the exchange table: 0 not yet, 1 exchanged, 2 exchangeable
    RECORD(PveCrt, (Record), (num, rwdF))
};

} // namespace qm
