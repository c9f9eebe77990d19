#pragma once
#include "platform/data/Record.h"

#include <cmath>

// The ranked ladder: standing, rankings, matchmaking, weapons and the team lobby (package `ladder`).
namespace qm {

struct GIMInf;
struct GSnRkIf;
struct GldTInf;
struct LdBcIf;
struct Tmt;
struct UserID;

/// Reply to "EnterLadderGameZone", which goes without a body.
struct GlCInfRe : Record {
    int32_t n = 0;   // players in the ladder zone
    int32_t p = 0;   // the player's ladder points
    int32_t pt = 0;  // the player's ranking
    int32_t sid = 0; // season
    RECORD(GlCInfRe, (Record), (n, p, pt, sid))
};

/// Reply to "GetLadderInfo", which goes without a body; rates are fractions of 1.
struct GlInfRe : Record {
    int32_t p = 0;     // ladder points
    int32_t mp = 0;    // highest ladder points
    int32_t fn = 0;    // battles fought
    double rr = NAN;   // rate of battles fled
    int32_t k = 0;     // kills
    int32_t d = 0;     // deaths
    double hsr = NAN;  // headshot rate
    int32_t hsn = 0;   // bomb-mode battles
    double hdr = NAN;  // bomb-mode win rate
    int32_t cn = 0;    // team-battle-mode battles
    double cr = NAN;   // team-battle-mode win rate
    int32_t sn = 0;    // sniper-mode battles
    double sr = NAN;   // sniper-mode win rate
    int32_t pt = 0;    // ranking, 0 or below for none
    double topR = NAN; // fraction of players that the player is ahead of
    RECORD(GlInfRe, (Record), (p, mp, fn, rr, k, d, hsr, hsn, hdr, cn, cr, sn, sr, pt, topR))
};

/// Reply to "GetLadderScoreInfo", which goes without a body.
struct VDInfRe : Record {
    List<int32_t> lss; // points after each recent battle, oldest first
    RECORD(VDInfRe, (Record), (lss))
};

/// Reply to "GetLadderRctBattlesInfo", which goes without a body.
struct GlMInfRe : Record {
    List<Ref<GIMInf>> lr; // recent battles
    std::string n;
    int32_t p = 0;  // ladder points
    int32_t pt = 0; // ranking
    RECORD(GlMInfRe, (Record), (lr, n, p, pt))
};

/// One recent ladder battle.
struct GIMInf : Record {
    int32_t id = 0; // mode id
    int32_t p = 0;  // points won or lost
    RECORD(GIMInf, (Record), (id, p))
};

/// Request: a season's hall of fame.
struct GSnRk : Record {
    static constexpr const char* serverletName = "GetLadderSeasonRanking";

    int32_t sn = 0; // season, from 1
    RECORD(GSnRk, (Record), (sn))
};

/// Reply to "GetLadderSeasonRanking".
struct GSnRkR : Record {
    int32_t sc = 0;
    int32_t r = 0;
    List<Ref<GSnRkIf>> rs;
    RECORD(GSnRkR, (Record), (sc, r, rs))
};

/// One of a season's best players.
struct GSnRkIf : Record {
    std::string n; // name
    int32_t p = 0; // points
    int32_t t = 0; // rank
    RECORD(GSnRkIf, (Record), (n, p, t))
};

/// Request: the ranking.
struct GlTs : Record {
    static constexpr const char* serlvetName = "GetLadderRankingInfo";

    int32_t n = 0; // rows wanted
    RECORD(GlTs, (Record), (n))
};

/// Reply to "GetLadderRankingInfo".
struct GldTRe : Record {
    List<Ref<GldTInf>> ps; // in rank order
    int32_t t = 0;         // the player's own rank
    RECORD(GldTRe, (Record), (ps, t))
};

/// One row of the ranking.
struct GldTInf : Record {
    std::string n;                                                 // name
    int32_t p = 0;                                                 // points
    int32_t t = 0;                                                 // rank
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0; // the messaging platform's membership
    RECORD(GldTInf, (Record), (n, p, t, isvip, viplevel, isyearvip, ishighvip))
};

/// Request: starts matching, for the player or the whole ladder team.
struct BgMt : Record {
    static constexpr const char* serlvetName = "BeginLadderMatch";

    int32_t mo = 0; // mode id
    int32_t ma = 0; // map id
    RECORD(BgMt, (Record), (mo, ma))
};

/// Reply to "BeginLadderMatch".
struct BgMtRe : Record {
    int32_t r = 0;  // 0 started, 1 failed, 2 too few members, 3 not all ready, 4 flight penalty, 5 closed at this hour
    int32_t pT = 0; // predicted matching time in seconds
    int32_t rT = 0; // with 4: rest of the penalty in seconds
    RECORD(BgMtRe, (Record), (r, pT, rT))
};

/// Push to the other members: the team's match has started.
struct BgMtBc : Record {
    int32_t pT = 0; // predicted matching time in seconds
    RECORD(BgMtBc, (Record), (pT))
};

/// Request without a body.
struct ClMt : Record {
    static constexpr const char* serlvetName = "PlayerCancelMatch";
    RECORD(ClMt, (Record), ())
};

/// Reply to "PlayerCancelMatch".
struct ClMtRe : Record {
    int32_t r = 0; // 0 stopped
    RECORD(ClMtRe, (Record), (r))
};

/// Push to the other members: the team's match was cancelled.
struct ClMtBc : Record {
    RECORD(ClMtBc, (Record), ())
};

/// Request: a weapon's next ladder grade.
struct GlUpW : Record {
    static constexpr const char* serlvetName = "UpgradeWeapon";

    int32_t slot = 0;
    RECORD(GlUpW, (Record), (slot))
};

/// Reply to "UpgradeWeapon".
struct GlUpWRe : Record {
    // 0 upgraded, 1 no money, 2 bad data, 3 highest grade, 4 no first grade, 5 not king, 6 out of time
    int32_t rlt = 0;
    int32_t slot = 0;
    double st = NAN; // start time of the upgraded weapon, which has no end
    int32_t pi = 0;  // index of the package that holds it, from 0, or -1
    RECORD(GlUpWRe, (Record), (rlt, slot, st, pi))
};

/// Reply to the servlet that it names, asked without a body: purchase rights of the season king weapons.
struct IsSnKngR : Record {
    static constexpr const char* serlvetName = "EnterKingWeaponShop";

    bool isk = false;    // was a season king
    List<int32_t> ksns;  // seasons in which the player was king
    List<int32_t> k_xls; // weapon series in which the player was king
    RECORD(IsSnKngR, (Record), (isk, ksns, k_xls))
};

/// Request: may this king weapon be bought?
struct IsKgWpByQ : Record {
    static constexpr const char* serlvetName = "IsKingWeaponBuyQualified";

    int32_t wid = 0; // goods id
    RECORD(IsKgWpByQ, (Record), (wid))
};

/// Reply to "IsKingWeaponBuyQualified".
struct IsKgWpByQR : Record {
    int32_t st = 0; // 0 yes, 1 not king in the weapon's season
    RECORD(IsKgWpByQR, (Record), (st))
};

/// Reply to "CreateTeam", which goes without a body.
struct CreTmRe : Record {
    int32_t st = 0; // 0 created, 1 failed, 2 flight penalty
    int32_t rT = 0; // with 2: rest of the penalty in seconds
    RECORD(CreTmRe, (Record), (st, rT))
};

/// Reply to "GetFriendsInfo", which goes without a body.
struct InvTmtRe : Record {
    List<Ref<Tmt>> tmts;
    RECORD(InvTmtRe, (Record), (tmts))
};

/// A friend who could join the ladder team.
struct Tmt : Record {
    Ref<UserID> a;
    int32_t ls = 0;                                                // ladder points
    int32_t r = 0;                                                 // ladder ranking
    std::string zd;                                                // clan name
    std::string nk;                                                // name
    int32_t s = 0;                                                 // 0 free, 1 in battle, 2 offline, 3 can't be invited
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0; // the messaging platform's membership
    RECORD(Tmt, (Record), (a, ls, r, zd, nk, s, isvip, viplevel, isyearvip, ishighvip))
};

/// Request "InviteTeammate"; the sender gets no reply.
struct InvTmtI : Record {
    List<Ref<UserID>> fids;
    RECORD(InvTmtI, (Record), (fids))
};

/// Push to an invited friend.
struct InvTmtBc : Record {
    int32_t tid = 0; // ladder team id
    std::string nk;  // name of the inviting player
    RECORD(InvTmtBc, (Record), (tid, nk))
};

/// Request "ApplyTeamInvite": accepts an invitation.
struct AplInvt : Record {
    int32_t tid = 0;
    RECORD(AplInvt, (Record), (tid))
};

/// Reply to "ApplyTeamInvite".
struct ETmBRe : Record {
    int32_t st = 0;        // 0 joined, 1 full, 2 in battle, 3 dissolved
    List<Ref<LdBcIf>> brs; // the members
    int32_t map = 0;
    int32_t mode = 0;
    RECORD(ETmBRe, (Record), (st, brs, map, mode))
};

/// A member of the ladder team; also the push that one joined.
struct LdBcIf : Record {
    Ref<UserID> aid;
    std::string p2pId;                                             // peer address
    int32_t bID = 0;                                               // broadcast id
    int32_t st = 0;                                                // ready state
    std::string n;                                                 // name
    int32_t lp = 0;                                                // ladder points
    int32_t lt = 0;                                                // ladder ranking
    int32_t rid = 0;                                               // character id
    int32_t ih = 0;                                                // 1: the leader
    int32_t wid = 0;                                               // weapon shown with the character
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0; // the messaging platform's membership
    RECORD(LdBcIf, (Record), (aid, p2pId, bID, st, n, lp, lt, rid, ih, wid, isvip, viplevel, isyearvip, ishighvip))
};

/// Request "KickLadderPlayer" of the leader.
struct LdKick : Record {
    Ref<UserID> a;
    RECORD(LdKick, (Record), (a))
};

/// Reply to "KickLadderPlayer".
struct LdKickRe : Record {
    int32_t st = 0; // 0 removed, 1 already gone, 2 no right to
    RECORD(LdKickRe, (Record), (st))
};

/// Push to the team: a member was removed.
struct LdKickBc : Record {
    Ref<UserID> a;
    RECORD(LdKickBc, (Record), (a))
};

/// Reply to "LeaveTeam", which goes without a body.
struct LvTmRe : Record {
    int32_t st = 0; // 0 left
    RECORD(LvTmRe, (Record), (st))
};

/// Push to the team: a member left.
struct LdLmBc : Record {
    Ref<UserID> a;  // who left
    Ref<UserID> ha; // the leader from now on
    RECORD(LdLmBc, (Record), (a, ha))
};

/// Reply to "PlayerTeamPrepare", which goes without a body.
struct LPrpRe : Record {
    int32_t rlt = 0; // 0 applied
    int32_t pp = 0;  // 1 ready, 0 not
    RECORD(LPrpRe, (Record), (rlt, pp))
};

/// Push to the team: a member's ready state.
struct LPrpBc : Record {
    Ref<UserID> a;
    int32_t pp = 0;
    RECORD(LPrpBc, (Record), (a, pp))
};

/// Request "ConfigTeam": mode and map.
struct LCgTm : Record {
    int32_t mode = 0;
    int32_t map = 0;
    RECORD(LCgTm, (Record), (mode, map))
};

/// Reply to "ConfigTeam".
struct LCgTmRe : Record {
    int32_t st = 0;   // 0 set, 1 refused, 2 no right to
    int32_t mode = 0; // the settings after the request
    int32_t map = 0;
    RECORD(LCgTmRe, (Record), (st, mode, map))
};

/// Push to the team: its mode and map changed.
struct LCgTmBc : Record {
    int32_t mode = 0;
    int32_t map = 0;
    RECORD(LCgTmBc, (Record), (mode, map))
};

/// Known to the server; nothing here acts on it.
struct CgXSv : Record {
    int32_t xSvId = 0;
    RECORD(CgXSv, (Record), (xSvId))
};

/// Known to the server; nothing here posts it.
struct GlWinf : Record {
    int32_t slot = 0;
    RECORD(GlWinf, (Record), (slot))
};

/// Known to the server; nothing here acts on it.
struct GlWlpRe : Record {
    List<Value> wi;
    RECORD(GlWlpRe, (Record), (wi))
};

} // namespace qm
