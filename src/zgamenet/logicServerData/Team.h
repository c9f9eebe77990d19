#pragma once
#include "platform/data/Record.h"

#include <cmath>

// Clans: standing, members, applications, recruitment, gifts and rankings (package `team`). Replies whose request has
// no class, or none with a servlet, name the servlet themselves.
namespace qm {

struct ApyIf;
struct MGfIf;
struct MIf;
struct PIf;
struct RcutIf;
struct TBtlIf;
struct TGfIf;
struct TIf;
struct TTopInfo;
struct UserID;

/// Reply: the player's own clan standing.
struct TpIfR : Record {
    static constexpr const char* serverletName = "GetTeamPlayerInfo";

    int32_t tid = 0; // clan id, -1 for none
    std::string tmN; // clan name
    int32_t lv = 0;  // post: 1 member, 2 vice leader, 3 leader
    int32_t fwc = 0; // the clan's wins in three-member battles
    int32_t wc = 0;  // the clan's wins in six-member battles
    int32_t tas = 0; // activity points
    int32_t das = 0; // activity points today
    RECORD(TpIfR, (Record), (tid, tmN, lv, fwc, wc, tas, das))
};

/// Reply: the player's clan.
struct TIfR : Record {
    static constexpr const char* serverletName = "GetTeamInfo";

    int32_t tid = 0;
    std::string na;   // name
    std::string amt;  // announcement
    int32_t mnum = 0; // members
    int32_t vol = 0;  // capacity
    List<Ref<MIf>> pIfs;
    int32_t oln = 0; // members online
    int32_t tas = 0; // activity points
    int32_t das = 0; // activity points today
    int32_t buf = 0;
    int32_t wc = 0;
    int32_t lc = 0;
    int32_t sid = 0;  // season, 0 or below for none
    double st = NAN;  // season start
    double et = NAN;  // season end
    int32_t hnr = 0;  // honour
    int32_t dhnr = 0; // honour gained today
    RECORD(TIfR, (Record), (tid, na, amt, mnum, vol, pIfs, oln, tas, das, buf, wc, lc, sid, st, et, hnr, dhnr))
};

/// A clan member.
struct MIf : Record {
    static constexpr int32_t GENERAL = 1;
    static constexpr int32_t VICE_COMMANDER = 2;
    static constexpr int32_t COMMANDER = 3;

    Ref<UserID> uid;
    std::string n;   // name
    int32_t lv = 0;  // post
    int32_t l = 0;   // player level
    int32_t dn = 0;  // days since last online, -1 online now
    int32_t idt = 0; // activity identity
    int32_t das = 0; // activity points today
    int32_t tas = 0; // activity points
    RECORD(MIf, (Record), (uid, n, lv, l, dn, idt, das, tas))
};

/// Request: a page of the clan list.
struct TIfs : Record {
    static constexpr const char* serverletName = "GetTeamsInfo";

    std::string ptrn; // search text, empty for all
    int32_t pidx = 0; // index of the first clan wanted
    int32_t type = 0; // squad type whose wins rank the list
    RECORD(TIfs, (Record), (ptrn, pidx, type))
};

/// Reply to "GetTeamsInfo".
struct TIfsR : Record {
    List<Ref<TIf>> tIfs;
    int32_t mn = 0; // clans in all
    int32_t sn = 0; // index of the first one here
    RECORD(TIfsR, (Record), (tIfs, mn, sn))
};

/// A clan in the list.
struct TIf : Record {
    int32_t id = 0;
    std::string na;  // name
    std::string cna; // leader's name
    int32_t mn = 0;  // members
    int32_t mv = 0;  // capacity
    int32_t pk = 0;  // rank before
    int32_t ck = 0;  // rank, 0 or below for none
    int32_t sts = 0; // 1: the player has applied
    int32_t lv = 0;  // clan level
    int32_t wc = 0;  // wins in six-member battles
    int32_t fwc = 0; // wins in three-member battles
    RECORD(TIf, (Record), (id, na, cna, mn, mv, pk, ck, sts, lv, wc, fwc))
};

/// Request: founds a clan.
struct CrtTm : Record {
    static constexpr const char* serverletName = "CreateBigTeam";

    std::string n; // name
    RECORD(CrtTm, (Record), (n))
};

/// Reply to "CreateBigTeam".
struct CrtTmR : Record {
    int32_t st = 0; // 0 founded, 1 name taken, 2 no money, 3 level too low, 4 already in a clan, 5 no more clans
    int32_t tid = 0;
    RECORD(CrtTmR, (Record), (st, tid))
};

/// Request "ExpandTeamVolume".
struct ExpdV : Record {
    int32_t n = 0; // places to add
    RECORD(ExpdV, (Record), (n))
};

/// Reply to "ExpandTeamVolume".
struct ExpdVR : Record {
    static constexpr const char* serverletName = "ExpandTeamVolume";

    int32_t n = 0;  // capacity after the request
    int32_t st = 0; // 0 widened, 1 no right to, 2 at the largest, 3 not by that number
    RECORD(ExpdVR, (Record), (n, st))
};

/// Request: applies to a clan.
struct ApyJT : Record {
    static constexpr const char* serverletName = "ApplyJoinTeam";

    int32_t tid = 0;
    RECORD(ApyJT, (Record), (tid))
};

/// Reply to "ApplyJoinTeam".
struct ApyJTR : Record {
    int32_t st = 0; // 0 applied; 1 to 7 each a reason of its own
    RECORD(ApyJTR, (Record), (st))
};

/// Reply: the player's open applications.
struct ApysR : Record {
    static constexpr const char* serverletName = "GetMemberApplies";

    List<Ref<ApyIf>> aps;
    RECORD(ApysR, (Record), (aps))
};

/// An open application.
struct ApyIf : Record {
    int32_t tid = 0;
    std::string na;  // clan name
    std::string cna; // leader's name
    double t = NAN;  // when it lapses
    RECORD(ApyIf, (Record), (tid, na, cna, t))
};

/// Request: withdraws an application.
struct ClApy : Record {
    static constexpr const char* serverletName = "CancelApply";

    int32_t tid = 0;
    RECORD(ClApy, (Record), (tid))
};

/// Reply to "CancelApply".
struct ClApyR : Record {
    int32_t st = 0; // 0 withdrawn
    RECORD(ClApyR, (Record), (st))
};

/// Reply: who applies to the player's clan.
struct GtAplysR : Record {
    static constexpr const char* serverletName = "GetTeamApply";

    List<Ref<PIf>> pifs;
    RECORD(GtAplysR, (Record), (pifs))
};

/// An applicant.
struct PIf : Record {
    Ref<UserID> uid;
    std::string n;  // name
    int32_t l = 0;  // level
    double t = NAN; // last online, -1 online now
    RECORD(PIf, (Record), (uid, n, l, t))
};

/// Request: answers an applicant.
struct AgrTA : Record {
    static constexpr const char* serverletName = "AgreeTeamApply";

    Ref<UserID> tg;
    int32_t agr = 0; // 0 accept
    RECORD(AgrTA, (Record), (tg, agr))
};

/// Reply to "AgreeTeamApply".
struct AgrTAR : Record {
    int32_t st = 0; // 0 done, 1 no free place
    RECORD(AgrTAR, (Record), (st))
};

/// Request: answers all applicants.
struct AgrTAA : Record {
    static constexpr const char* serverletName = "AgreeTeamApplyAll";

    int32_t agr = 0; // 0 accept, 1 refuse
    RECORD(AgrTAA, (Record), (agr))
};

/// Reply to "AgreeTeamApplyAll".
struct AgrTAAR : Record {
    int32_t st = 0; // 0 done, 1 no right to
    RECORD(AgrTAAR, (Record), (st))
};

/// Request: dismisses or appoints a member.
struct MbMg : Record {
    static constexpr const char* serverletName = "MemberManage";
    static constexpr int32_t FIRE = 0;

    int32_t mtp = 0; // FIRE, or the post to give; the leader's post hands the leadership over
    Ref<UserID> tg;
    RECORD(MbMg, (Record), (mtp, tg))
};

/// Reply to "MemberManage".
struct MbMgR : Record {
    int32_t st = 0; // 0 done, 1 no right to, 2 post full, 3 can't be dismissed, -2 unlawful, -3 no such member
    RECORD(MbMgR, (Record), (st))
};

/// Reply to "QuitTeam".
struct QtTR : Record {
    static constexpr const char* serverletName = "QuitTeam";

    int32_t st = 0; // 0 left, 1 the leadership must be handed over first
    RECORD(QtTR, (Record), (st))
};

/// Request: a new announcement.
struct UpdtTmA : Record {
    static constexpr const char* serverletName = "UpdateTeamAnnounce";

    std::string a;
    RECORD(UpdtTmA, (Record), (a))
};

/// Reply to "UpdateTeamAnnounce".
struct UpdtTmAR : Record {
    int32_t st = 0; // 0 set
    RECORD(UpdtTmAR, (Record), (st))
};

/// Reply to "TeamDismiss".
struct TDmsR : Record {
    static constexpr const char* serverletName = "TeamDismiss";

    int32_t st = 0; // 0 dissolved, 1 no right to, 2 not now
    RECORD(TDmsR, (Record), (st))
};

/// Reply: the own clan's recruitment notice.
struct RcutR : Record {
    static constexpr const char* serverletName = "GetRecruitInfo";

    Ref<RcutIf> r; // absent when there is none
    RECORD(RcutR, (Record), (r))
};

/// Reply: the notices of all clans.
struct RcutsR : Record {
    static constexpr const char* serverletName = "GetRecruitsInfo";

    List<Ref<RcutIf>> rs;
    RECORD(RcutsR, (Record), (rs))
};

/// A clan's recruitment notice.
struct RcutIf : Record {
    int32_t tid = 0;
    std::string na;   // clan name
    std::string cna;  // leader's name
    int32_t mnum = 0; // members
    int32_t vol = 0;  // capacity
    int32_t lv = 0;   // least player level, 0 none
    int32_t llv = 0;  // least ladder level, 0 none
    int32_t vlv = 0;
    std::string a;     // slogan
    double st = NAN;   // publication time
    double et = NAN;   // end
    bool iapy = false; // the player has applied
    bool ia = false;   // applicants are accepted without review
    int32_t vq = 0;    // least membership advance level, 0 none
    RECORD(RcutIf, (Record), (tid, na, cna, mnum, vol, lv, llv, vlv, a, st, et, iapy, ia, vq))
};

/// Request: publishes or prolongs the notice.
struct PbRcut : Record {
    static constexpr const char* serverletName = "PublishRecruit";

    int32_t lv = 0;   // least player level
    int32_t llv = 0;  // least ladder level
    int32_t vlv = 0;  // least membership level, same as vq
    std::string a;    // slogan
    bool iaa = false; // accept applicants without review
    int32_t idx = 0;  // index of the duration
    int32_t vq = 0;   // least membership advance level
    RECORD(PbRcut, (Record), (lv, llv, vlv, a, iaa, idx, vq))
};

/// Reply to "PublishRecruit".
struct PbRcutR : Record {
    int32_t st = 0; // 0 published, 1 no money
    RECORD(PbRcutR, (Record), (st))
};

/// Reply to "CallOffRecruit".
struct CfRcutR : Record {
    static constexpr const char* serverletName = "CallOffRecruit";

    int32_t st = 0; // 0 withdrawn, 1 no right to
    RECORD(CfRcutR, (Record), (st))
};

/// Reply: what waits to be taken.
struct GfSpIfR : Record {
    static constexpr const char* serverletName = "GetGiftsSimpleInfo";

    bool it = false; // a clan gift waits to be handed out
    bool im = false; // an activity award waits for the player
    int32_t lv = 0;  // highest activity level whose awards were taken
    RECORD(GfSpIfR, (Record), (it, im, lv))
};

/// Reply: the player's activity awards.
struct MGfsR : Record {
    static constexpr const char* serverletName = "GetMemberGiftsInfo";

    List<Ref<MGfIf>> mgs;
    RECORD(MGfsR, (Record), (mgs))
};

/// An activity award.
struct MGfIf : Record {
    int32_t id = 0;
    int32_t gid = 0; // goods id
    int32_t num = 0; // count
    double et = NAN;
    int32_t lv = 0; // its activity level
    int32_t d = 0;  // days the goods last, below 0 for ever
    RECORD(MGfIf, (Record), (id, gid, num, et, lv, d))
};

/// Request: takes an activity award.
struct GtMGf : Record {
    static constexpr const char* serverletName = "GetMemberGift";

    int32_t id = 0;
    int32_t gid = 0;
    RECORD(GtMGf, (Record), (id, gid))
};

/// Reply to "GetMemberGift".
struct GtMGfR : Record {
    int32_t st = 0; // 0 taken, 1 no such award
    RECORD(GtMGfR, (Record), (st))
};

/// Reply: the clan's gifts.
struct TGfsR : Record {
    static constexpr const char* serverletName = "GetTeamGiftsInfo";

    List<Ref<TGfIf>> tgs;
    RECORD(TGfsR, (Record), (tgs))
};

/// A clan gift.
struct TGfIf : Record {
    std::string id;
    int32_t gid = 0; // goods id
    int32_t ia = 0;  // 1: already handed out
    std::string n;   // the member it went to
    double et = NAN; // until when it can be handed out
    RECORD(TGfIf, (Record), (id, gid, ia, n, et))
};

/// Request: hands out a clan gift.
struct AsTGf : Record {
    static constexpr const char* serverletName = "AssignTeamGift";

    Ref<UserID> ac;
    std::string id;
    RECORD(AsTGf, (Record), (ac, id))
};

/// Reply to "AssignTeamGift".
struct AsTGfR : Record {
    int32_t st = 0; // 0 handed out, 1 no such member
    RECORD(AsTGfR, (Record), (st))
};

/// Reply: the clan's recent battles and runs of wins.
struct TBtls : Record {
    static constexpr const char* serverletName = "GetTeamBattlesInfo";

    List<Ref<TBtlIf>> tbs;
    int32_t mWc = 0;  // best run, six-member battles
    int32_t wc = 0;   // current run
    int32_t mFWc = 0; // best run, three-member battles
    int32_t fwc = 0;  // current run
    RECORD(TBtls, (Record), (tbs, mWc, wc, mFWc, fwc))
};

/// A battle of the clan.
struct TBtlIf : Record {
    int32_t rt = 0;    // 1 won
    int32_t lc = 0;    // with a win: the run it made
    std::string vname; // the other clan
    std::string ldrn;  // leader of the own squad
    std::string vldrn; // leader of the other squad
    double t = NAN;    // when
    int32_t tp = 0;    // squad type
    RECORD(TBtlIf, (Record), (rt, lc, vname, ldrn, vldrn, t, tp))
};

/// Request: a clan ranking.
struct TTops : Record {
    static constexpr const char* serverletName = "GetTeamTop";

    int32_t bt = 0;   // 1 all time, 2 month, 3 week, 4 day
    int32_t type = 0; // squad type
    RECORD(TTops, (Record), (bt, type))
};

/// Reply to "GetTeamTop".
struct TTopsRe : Record {
    List<Ref<TTopInfo>> tops;
    RECORD(TTopsRe, (Record), (tops))
};

/// A clan in a ranking.
struct TTopInfo : Record {
    int32_t t = 0;  // rank
    std::string n;  // name
    int32_t v = 0;  // ranked value
    int32_t cs = 0; // 1 up, 2 down, 3 unchanged, else new
    RECORD(TTopInfo, (Record), (t, n, v, cs))
};

/// Push: the clan's data changed.
struct NtfyR : Record {
    RECORD(NtfyR, (Record), ())
};

} // namespace qm
