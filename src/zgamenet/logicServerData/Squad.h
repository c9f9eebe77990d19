#pragma once
#include "platform/data/Record.h"

#include <cmath>

// The clan battle: its zone, squads, matchmaking and the way into battle (package `team`). Squad types: 1 three
// members, 2 six.
namespace qm {

struct BTmt;
struct SdIf;
struct SdMBcIf;
struct SdPIf;
struct UserID;

/// Reply: the clan battle zone.
struct EtBgtR : Record {
    static constexpr const char* serverletName = "EnterBigteamZone";

    int32_t fn = 0;  // players in the three-member battle
    int32_t bn = 0;  // players in the six-member battle
    int32_t sid = 0; // season
    double st = NAN; // season start
    double et = NAN; // season end
    RECORD(EtBgtR, (Record), (fn, bn, sid, st, et))
};

/// Request "ListSquad".
struct TSds : Record {
    int32_t tp = 0; // squad type
    RECORD(TSds, (Record), (tp))
};

/// Reply to "ListSquad".
struct TSdsR : Record {
    static constexpr const char* serverletName = "ListSquad";

    List<Ref<SdIf>> sds;
    RECORD(TSdsR, (Record), (sds))
};

/// A squad in the list.
struct SdIf : Record {
    int32_t sid = 0;
    List<Ref<SdPIf>> ps;
    int32_t st = 0; // 1: in battle
    RECORD(SdIf, (Record), (sid, ps, st))
};

/// A member of a listed squad.
struct SdPIf : Record {
    std::string n;   // name
    int32_t lv = 0;  // level
    bool iC = false; // captain
    RECORD(SdPIf, (Record), (n, lv, iC))
};

/// Request "QuickJoinSquad": any squad of a type.
struct QJSd : Record {
    int32_t tp = 0;
    RECORD(QJSd, (Record), (tp))
};

/// Request.
struct JSd : Record {
    static constexpr const char* serverletName = "JoinSquad";

    int32_t sid = 0;
    RECORD(JSd, (Record), (sid))
};

/// Request: accepts a squad's invitation.
struct AplBInvt : Record {
    static constexpr const char* serverletName = "ApplyBigTeamInvite";

    int32_t sid = 0;
    RECORD(AplBInvt, (Record), (sid))
};

/// Reply to "QuickJoinSquad", "JoinSquad" and "ApplyBigTeamInvite".
struct JsdR : Record {
    static constexpr const char* serverletName = "QuickJoinSquad";

    int32_t st = 0; // 0 joined, 1 full, 2 in battle, 3 no such squad
    int32_t sid = 0;
    List<Ref<SdMBcIf>> ms;
    int32_t lc = 0; // the clan's run of wins
    int32_t tp = 0; // squad type
    RECORD(JsdR, (Record), (st, sid, ms, lc, tp))
};

/// A squad member; also the push that one joined.
struct SdMBcIf : Record {
    Ref<UserID> aid;
    int32_t st = 0;      // 0 not ready, 1 ready, 2 in battle
    std::string n;       // name
    int32_t rid = 0;     // character id
    int32_t wid = 0;     // weapon shown with the character
    bool iC = false;     // captain
    List<int32_t> ornms; // adornment ids
    RECORD(SdMBcIf, (Record), (aid, st, n, rid, wid, iC, ornms))
};

/// Reply to "SquadPrepare".
struct SdPrpRe : Record {
    static constexpr const char* serverletName = "SquadPrepare";

    int32_t rlt = 0; // 0 applied
    int32_t pp = 0;  // the player's ready state
    RECORD(SdPrpRe, (Record), (rlt, pp))
};

/// Push to the squad: a member's ready state.
struct SdPrpBc : Record {
    Ref<UserID> a;
    int32_t pp = 0;
    RECORD(SdPrpBc, (Record), (a, pp))
};

/// Reply to "LeaveSquad".
struct LvSdR : Record {
    static constexpr const char* serverletName = "LeaveSquad";

    int32_t st = 0; // 0 left, 1 in battle
    RECORD(LvSdR, (Record), (st))
};

/// Push to the squad: a member left.
struct LvSdBc : Record {
    Ref<UserID> a;  // who left
    Ref<UserID> ca; // the captain from now on
    RECORD(LvSdBc, (Record), (a, ca))
};

/// Request: removes a member.
struct BTKick : Record {
    static constexpr const char* serverletName = "KickSquadPlayer";

    Ref<UserID> ac;
    RECORD(BTKick, (Record), (ac))
};

/// Reply to "KickSquadPlayer".
struct BTKickR : Record {
    int32_t st = 0; // 0 or 1: gone
    RECORD(BTKickR, (Record), (st))
};

/// Push to the squad: a member was removed.
struct BTKickB : Record {
    Ref<UserID> a;
    RECORD(BTKickB, (Record), (a))
};

/// Reply: the clan members online.
struct InvBTmtRe : Record {
    static constexpr const char* serverletName = "GetBigTeamMembersOnline";

    List<Ref<BTmt>> ms;
    RECORD(InvBTmtRe, (Record), (ms))
};

/// A clan member online.
struct BTmt : Record {
    Ref<UserID> a;
    std::string nk;  // name
    int32_t lv = 0;  // level
    int32_t idt = 0; // activity identity
    int32_t s = 0;
    RECORD(BTmt, (Record), (a, nk, lv, idt, s))
};

/// Request; the sender gets no reply.
struct InvBTmtI : Record {
    static constexpr const char* serverletName = "InviteBigTeamMember";

    List<Ref<UserID>> mids;
    RECORD(InvBTmtI, (Record), (mids))
};

/// Push to an invited clan member.
struct InvBTmtBc : Record {
    int32_t sid = 0;
    std::string nk; // name of the inviting member
    RECORD(InvBTmtBc, (Record), (sid, nk))
};

/// Reply to "SquadBeginMatch".
struct BgSdMtR : Record {
    static constexpr const char* serverletName = "SquadBeginMatch";

    int32_t r = 0; // 0 started, 1 not all ready, 2 too few members, 3 in battle
    int32_t pT = 0;
    RECORD(BgSdMtR, (Record), (r, pT))
};

/// Push to the squad: its match started.
struct BgSdMtB : Record {
    int32_t pT = 0;
    RECORD(BgSdMtB, (Record), (pT))
};

/// Reply to "PlayerCancleBigTeamMatch".
struct ClSdMtR : Record {
    static constexpr const char* serverletName = "PlayerCancleBigTeamMatch";

    int32_t r = 0; // 0 stopped, 1 not
    RECORD(ClSdMtR, (Record), (r))
};

/// Push to the squad: its match was cancelled.
struct ClSdMtBc : Record {
    bool a = false; // true: no opponent was found
    RECORD(ClSdMtBc, (Record), (a))
};

/// Push to the squad: a member left the battle.
struct SQtBtl : Record {
    Ref<UserID> a;
    RECORD(SQtBtl, (Record), (a))
};

/// Push: the squad's battle is ready.
struct JnBTBI : Record {
    int32_t x = 0;      // id of the battle relay server in the server list
    int32_t a = 0;      // battle entry id, echoed in JoinLadderBattle
    int32_t d = 0;      // not 0: the battle was already running for the player
    int32_t s1StId = 0; // home server of the first side's clan
    int32_t s2StId = 0; // ... of the second side's
    std::string s1TN;   // the first side's clan name
    std::string s2TN;   // the second side's
    int32_t s1lc = 0;   // the first side's run of wins
    int32_t s2lc = 0;   // the second side's
    RECORD(JnBTBI, (Record), (x, a, d, s1StId, s2StId, s1TN, s2TN, s1lc, s2lc))
};

} // namespace qm
