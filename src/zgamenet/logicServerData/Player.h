#pragma once
#include "platform/data/Record.h"

// Players' data: statistics, profiles, rankings, titles and search (package `player`).
namespace qm {

struct BattleRecord;
struct PlayerBroadcastInfo;
struct TopInfo;
struct UserID;

/// Request: another player's profile.
struct GetOhterPlayerInfo : Record {
    static constexpr const char* servletName = "GetOtherPlayerInfo";

    Ref<UserID> pid;
    RECORD(GetOhterPlayerInfo, (Record), (pid))
};

/// Reply to "GetOtherPlayerInfo"; counts as in LoginRe.
struct GetOtherPlayerInfoRe : Record {
    int32_t suc = 0; // 0 found
    int32_t bc = 0;
    int32_t wc = 0;
    int32_t lc = 0;
    int32_t fc = 0;
    int32_t kc = 0;
    int32_t dc = 0;
    int32_t hc = 0;
    int32_t nc = 0;
    int32_t gc = 0;
    std::string n;       // name
    std::string ch;      // title worn, a language key
    std::string zd;      // clan name
    int32_t lv = 0;      // level
    int32_t rid = 0;     // character id
    int32_t exp = 0;     // experience
    int32_t vip = 0;     // membership points
    int32_t wid = 0;     // weapon in the character's hands
    int32_t headId = -1; // head adornment, -1 none
    int32_t bagId = -1;  // backpack, -1 none
    RECORD(GetOtherPlayerInfoRe, (Record),
           (suc, bc, wc, lc, fc, kc, dc, hc, nc, gc, n, ch, zd, lv, rid, exp, vip, wid, headId, bagId))
};

/// Reply to "GetPlayerInfo", which goes without a body; meanings as in LoginRe.
struct GetPlayerInfoRe : Record {
    int32_t bc = 0;
    int32_t wc = 0;
    int32_t lc = 0;
    int32_t fc = 0;
    int32_t kc = 0;
    int32_t dc = 0;
    int32_t hc = 0;
    int32_t nc = 0;
    int32_t gc = 0;
    int32_t yxb = 0;
    int32_t rmb = 0;
    int32_t jf = 0;
    int32_t ap = 0;
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0;
    RECORD(GetPlayerInfoRe, (Record),
           (bc, wc, lc, fc, kc, dc, hc, nc, gc, yxb, rmb, jf, ap, isvip, viplevel, isyearvip, ishighvip))
};

/// Request: a ranking.
struct Tops : Record {
    static constexpr const char* servletName = "Top";

    int32_t bt = 0; // base type
    int32_t ct = 0; // child type
    RECORD(Tops, (Record), (bt, ct))
};

/// Reply to "Top".
struct TopsRe : Record {
    List<Ref<TopInfo>> tops; // in the order shown
    RECORD(TopsRe, (Record), (tops))
};

/// A player in a ranking.
struct TopInfo : Record {
    Ref<UserID> id;
    int32_t t = 0;  // rank, from 1
    std::string n;  // name
    int32_t lv = 0; // level
    std::string td; // the ranked value as shown
    int32_t tc = 0;
    int32_t cs = 0;                                                // 1 up, 2 down, 3 unchanged, else new
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0; // the messaging platform's membership
    RECORD(TopInfo, (Record), (id, t, n, lv, td, tc, cs, isvip, viplevel, isyearvip, ishighvip))
};

/// Request: a player's recent battles.
struct GRBR : Record {
    static constexpr const char* serverletName = "GetRecentBattleRecord";

    Ref<UserID> aid;
    RECORD(GRBR, (Record), (aid))
};

/// Reply to "GetRecentBattleRecord".
struct GRBRre : Record {
    List<Ref<BattleRecord>> infos; // in the order shown; may be absent
    RECORD(GRBRre, (Record), (infos))
};

/// A recent battle.
struct BattleRecord : Record {
    static constexpr int32_t Free = 2;
    static constexpr int32_t Lder = 1;
    static constexpr int32_t Race = 4;
    static constexpr int32_t Evil = 3;
    static constexpr int32_t Team = 5;
    static constexpr int32_t Life = 6;

    int32_t mode = 0; // one of the constants
    int32_t kill = 0;
    int32_t dead = 0;
    int32_t result = 0; // 0 won
    int32_t stats = 0;  // Lder, Race: change of points; all others: 0 won or completed
    RECORD(BattleRecord, (Record), (mode, kill, dead, result, stats))
};

/// Request: wears a title.
struct StTl : Record {
    static constexpr const char* serverletName = "PlayerSetTitle";

    std::string t; // language key
    RECORD(StTl, (Record), (t))
};

/// Reply to "PlayerSetTitle".
struct StTlR : Record {
    int32_t st = 0; // 0 worn, 1 refused
    RECORD(StTlR, (Record), (st))
};

/// Request: searches a list of players.
struct SP : Record {
    static constexpr const char* servletName = "SearchPlayerServlet";

    int32_t tp = 0; // 0 friends, 1 players in the hall, 2 blacklist, 3 clan members
    std::string text;
    RECORD(SP, (Record), (tp, text))
};

/// Reply to "SearchPlayerServlet".
struct SpRe : Record {
    int32_t tp = 0;
    List<Ref<PlayerBroadcastInfo>> pis;
    RECORD(SpRe, (Record), (tp, pis))
};

/// Reply to "GetFriendAddMessage", which goes without a body: who waits for an answer.
struct GMRe : Record {
    List<Ref<PlayerBroadcastInfo>> msgs;
    RECORD(GMRe, (Record), (msgs))
};

/// Request: deletes a player's friend-add message; no reply.
struct DeFr : Record {
    static constexpr const char* serverletName = "RemoveFriendAddMessage";

    Ref<UserID> aid;
    RECORD(DeFr, (Record), (aid))
};

/// Reply to "GetPlayerNumberServlet", which goes without a body.
struct GPNR : Record {
    int32_t ft = 0;  // friends
    int32_t fo = 0;  // friends online
    int32_t tmt = 0; // clan members
    int32_t tmo = 0; // clan members online

    /// A count as the tabs show it: "99+" above 99.
    static std::string numStr(int32_t number);
    RECORD(GPNR, (Record), (ft, fo, tmt, tmo))
};

} // namespace qm
