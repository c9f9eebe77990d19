#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

// Accounts, the server's clock and pushes that concern the player at any time.
namespace qm {

struct EquipmentInfo;
struct PropsInfo;
struct WeaponInfo;

/// A player's account; nested in messages of every family.
struct UserID : BattlePart<UserID> {
    int32_t pf = 0;  // edition (portal) of the account's platform
    std::string aid; // account name, "-" and the state-server id

    void layout(ByteForm& form);
    RECORD(UserID, (Record), (pf, aid))
};

/// The server's clock: asked for without a body, answered by this record.
struct ServerTime : Record {
    static constexpr const char* serverletName = "ServerTime";

    double time = 0; // ms since 1970
    RECORD(ServerTime, (Record), (time))
};

/// Push: the account has logged in elsewhere.
struct MSNl : Record {
    bool ial = false;
    RECORD(MSNl, (Record), (ial))
};

/// Push: the player's real-money balance.
struct Mn : Record {
    int32_t m = 0; // the new balance
    RECORD(Mn, (Record), (m))
};

/// Push: gains. Each value counts only when it is above 0.
struct StUp : Record {
    int32_t g = 0; // gold
    int32_t e = 0; // experience
    int32_t s = 0; // points
    int32_t m = 0; // medals
    RECORD(StUp, (Record), (g, e, s, m))
};

/// Push: the membership state; all four replace the player's values.
struct VN : Record {
    int32_t vip = 0;     // membership points
    double vid = NAN;    // end time
    int32_t quality = 0; // advance level
    double tvid = NAN;   // end time of the top level
    RECORD(VN, (Record), (vip, vid, quality, tvid))
};

/// Push: another player added this one as a friend.
struct AdFrN : Record {
    Ref<UserID> aid;
    RECORD(AdFrN, (Record), (aid))
};

/// Push: goods that arrived in the warehouse. Each list has its slots beside it, index for index.
struct InUp : Record {
    List<Ref<WeaponInfo>> w;
    List<int32_t> ws;
    List<Ref<PropsInfo>> d;
    List<int32_t> ds;
    List<Ref<EquipmentInfo>> e; // characters, infection-mode characters and equipment
    List<int32_t> es;
    RECORD(InUp, (Record), (w, ws, d, ds, e, es))
};

/// Request: a finished step of the new-player guide.
struct PlayerGuide : Record {
    static constexpr const char* servletName = "PlayerGuided";

    List<int32_t> g; // one step a request
    RECORD(PlayerGuide, (Record), (g))
};

/// Request: redeems a gift code.
struct ExGt : Record {
    static constexpr const char* serverletName = "KeyActivate";

    std::string c; // as the player typed it
    RECORD(ExGt, (Record), (c))
};

/// Reply to "KeyActivate".
struct ExGtRe : Record {
    // 0 redeemed, -1 expired, -2 wrong code, -3 already activated, -4 already used, -5 timed out, -6 storage full
    int32_t rlt = 0;
    int32_t id = 0; // goods granted
    RECORD(ExGtRe, (Record), (rlt, id))
};

} // namespace qm
