#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

// The course of a battle: its state on entry, reborn players, rounds, the end and every player's result, complaints
// (packages `battle`, `sue`). The server's counters cnt and cta are carried, never read.
namespace qm {

struct CmpRt;
struct DiscardedWeapon;
struct LadderResult;
struct PlayerBattleResult;
struct PveResult;
struct UserID;

/// A player's name with the home server.
struct PlayerName : BattlePart<PlayerName> {
    int32_t sid = 1;
    std::string n;

    void layout(ByteForm& form);
    RECORD(PlayerName, (Record), (sid, n))
};

/// The mode's scores.
struct BattleModeData : BattlePart<BattleModeData> {
    double bgnT = 0;   // begin of the current round
    int32_t t1kc = 0;  // team 1's kills
    int32_t t2kc = 0;  // team 2's kills
    int32_t t1wn = 0;  // rounds won by team 1
    int32_t t2wn = 0;  // rounds won by team 2
    int32_t mfLen = 0; // not in the byte form, like mf
    List<Value> mf;

    void layout(ByteForm& form);
    RECORD(BattleModeData, (Record), (bgnT, t1kc, t2kc, t1wn, t2wn, mfLen, mf))
};

/// A player already in the battle.
struct PlayerBattleState : BattlePart<PlayerBattleState> {
    int32_t bid = 0; // battle id
    double lrt = 0;
    int32_t hp = 0; // above 0: alive
    double x = 0, y = 0, z = 0;
    int32_t ct = 0;   // character type: 1 human, 2 and 3 infected
    int32_t bcId = 0; // character id
    int32_t kcnt = 0; // kills
    int32_t dcnt = 0; // deaths
    int32_t wp = 0;   // weapon in hand
    int32_t lc = 0;   // number of the current life

    void layout(ByteForm& form);
    RECORD(PlayerBattleState, (Record), (bid, lrt, hp, x, y, z, ct, bcId, kcnt, dcnt, wp, lc))
};

/// Reply to the servlet that it names, asked without a body: the battle on entry.
struct BattleBeginState : BattleMessage<BattleBeginState, 15> {
    static constexpr int32_t PROTOCOL_BATTLEBEGINSTATE = protocol;
    static constexpr const char* servletName = "BattleBeginState";

    Ref<BattleModeData> fm;
    double bST = NAN; // begin of the battle; battle time counts from it
    int32_t len = 0;
    List<Ref<PlayerBattleState>> ps;
    int32_t cta = 0;
    List<Ref<DiscardedWeapon>> ds; // weapons on the ground
    int32_t dsLen = 0;
    int32_t bcc = 0;  // complaints left in this battle
    int32_t dcc = 0;  // complaints left today
    double cST = NAN; // the server's time now

    void layout(ByteForm& form);
    RECORD(BattleBeginState, (Record), (fm, bST, len, ps, cta, ds, dsLen, bcc, dcc, cST))
};

/// Push: a player comes back to life. Read from the current position.
struct PlayerReborn : BattleMessage<PlayerReborn, 8, ReadFrom::position> {
    static constexpr int32_t PROTOCOL_PLAYERREBORN = protocol;
    static constexpr const char* serverletName = "PlayerReborn";

    int32_t bid = 0;
    int32_t hp = 0;
    int32_t amr = 0; // armour
    int32_t x = 0, y = 0, z = 0;
    int32_t r = 0;  // facing in degrees
    int32_t sd = 0; // side
    int32_t pk = 0; // weapon package
    int32_t wp = 0; // weapon in hand
    int32_t lc = 0; // number of the life
    int32_t cnt = 0;
    double cd = 0; // seconds that the player stays frozen

    void layout(ByteForm& form);
    RECORD(PlayerReborn, (Record), (bid, hp, amr, x, y, z, r, sd, pk, wp, lc, cnt, cd))
};

/// Push: the teams' kills after a death.
struct PlayerDie : BattleMessage<PlayerDie, 68> {
    static constexpr int32_t PROTOCOL_PLAYERDIE = protocol;

    int32_t s1 = 0;
    int32_t s2 = 0;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(PlayerDie, (Record), (s1, s2, cnt))
};

/// Push: a round ended.
struct RoundOver : BattleMessage<RoundOver, 10> {
    static constexpr int32_t PROTOCOL_ROUNDOVER = protocol;

    std::string wwin; // the winning team, "1" or "2"
    int32_t cnt = 0;
    int32_t t1wn = 0;
    int32_t t2wn = 0;

    void layout(ByteForm& form);
    RECORD(RoundOver, (Record), (wwin, cnt, t1wn, t2wn))
};

/// Push: the battle ended.
struct BattleOver : BattleMessage<BattleOver, 16> {
    static constexpr int32_t PROTOCOL_BATTLEOVER = protocol;
    static constexpr int32_t HUMAN = 3; // sides of the survival mode
    static constexpr int32_t MONSTER = 4;

    std::string wwin;      // the winning side; a text that names none is a draw
    Ref<PlayerName> lastk; // who made the last kill
    Ref<PlayerName> mvp;
    Ref<PlayerName> ace;
    List<Ref<PlayerBattleResult>> pbrs;
    int32_t cnt = 0;

    void layout(ByteForm& form);
    RECORD(BattleOver, (Record), (wwin, lastk, mvp, ace, pbrs, cnt))
};

/// One player's result.
struct PlayerBattleResult : BattlePart<PlayerBattleResult> {
    int32_t bid = 0;
    Ref<PlayerName> nm;
    int32_t tm = 0;         // team
    int32_t kcnt = 0;       // kills
    int32_t dcnt = 0;       // deaths
    int32_t exp = 0;        // experience
    int32_t expA = 0;       // bonus experience
    int32_t expAT = 0;      // kind of the bonus
    int32_t top = 0;        // place in the battle
    int32_t yxb = 0;        // gold
    int32_t lvup = 0;       // above 0: went up a level
    double yxsc = 0;        // effective damage
    int32_t zdls = 0;       // longest kill streak
    int32_t ds = 0;         // melee kills
    int32_t ls = 0;         // grenade kills
    int32_t bt = 0;         // headshots
    int32_t sc4 = 0;        // bombs planted
    int32_t rc4 = 0;        // bombs defused
    int32_t bc4 = 0;        // bombs exploded
    Ref<PveResult> prt;     // survival battles only
    Ref<LadderResult> lrt;  // ladder battles only
    Ref<CmpRt> crt;         // competitions only
    int32_t vipQuality = 0; // membership tier
    int32_t vipLevel = 0;   // membership level
    std::string teamname;   // clan name
    int32_t vipexp = 0;     // experience added by membership
    int32_t cardexp = 0;    // experience added by a card
    int32_t vipyxb = 0;     // gold added by membership
    int32_t totalExp = 0;   // experience after the battle

    void layout(ByteForm& form);
    RECORD(PlayerBattleResult, (Record),
           (bid, nm, tm, kcnt, dcnt, exp, expA, expAT, top, yxb, lvup, yxsc, zdls, ds, ls, bt, sc4, rc4, bc4, prt, lrt,
            crt, vipQuality, vipLevel, teamname, vipexp, cardexp, vipyxb, totalExp))
};

/// Push: the player's place in a competition battle.
struct PlayerRank : BattleMessage<PlayerRank, 66> {
    static constexpr int32_t PROTOCOL_PLAYERRANK = protocol;

    int32_t rk = 0; // place
    int32_t rm = 0; // players ranked

    void layout(ByteForm& form);
    RECORD(PlayerRank, (Record), (rk, rm))
};

/// Push: a player is out of a competition battle.
struct CompetitionEliminateBattle : BattleMessage<CompetitionEliminateBattle, 67> {
    static constexpr int32_t PROTOCOL_COMPETITIONELIMINATEBATTLE = protocol;

    int32_t bid = 0;
    int32_t cnt = 0;
    Ref<CmpRt> crt; // that player's result

    void layout(ByteForm& form);
    RECORD(CompetitionEliminateBattle, (Record), (bid, cnt, crt))
};

/// Push: the reward for shaking the phone.
struct MobileShake : BattleMessage<MobileShake, 71> {
    static constexpr int32_t PROTOCOL_MOBILESHAKE = protocol;

    int32_t n = 0;

    void layout(ByteForm& form);
    RECORD(MobileShake, (Record), (n))
};

/// Push: a player left the battle.
struct QuitBattle : Record {
    static constexpr const char* servletName = "PlayerQuitBattle";

    int32_t bID = 0;
    RECORD(QuitBattle, (Record), (bID))
};

/// Known to the server; nothing here acts on it.
struct QuitBattleFail : Record {
    int32_t rlt = 0;
    RECORD(QuitBattleFail, (Record), (rlt))
};

/// Known to the server; nothing here posts it.
struct PlayerPositionState : Record {
    static constexpr const char* servletName = "Player";

    double t = 0, x = 0, y = 0, z = 0;
    RECORD(PlayerPositionState, (Record), (t, x, y, z))
};

/// Request: a complaint about another player.
struct BattleSue : Record {
    static constexpr const char* serverletName = "Complaints";

    Ref<UserID> ac;
    std::string r; // reason, a language key
    RECORD(BattleSue, (Record), (ac, r))
};

/// Push: a complaint was raised. The byte form carries the account's name alone.
struct BattleSueBro : BattleMessage<BattleSueBro, 13> {
    static constexpr int32_t PROTOCOL_BATTLESUEBRO = protocol;

    Ref<UserID> ac; // about whom
    std::string r;
    int32_t f = 0; // above 0: the second text for the player complained about

    void layout(ByteForm& form);
    RECORD(BattleSueBro, (Record), (ac, r, f))
};

/// Reply to "Complaints". The byte form carries the account's name alone.
struct BattleSueRe : BattleMessage<BattleSueRe, 14> {
    static constexpr int32_t PROTOCOL_BATTLESUERE = protocol;

    Ref<UserID> ac;  // about whom
    int32_t res = 0; // 0 accepted, 1 none left today

    void layout(ByteForm& form);
    RECORD(BattleSueRe, (Record), (ac, res))
};

/// Push: an invitation notice in battle.
struct InviteToBattleRe : BattleMessage<InviteToBattleRe, 65> {
    static constexpr int32_t PROTOCOL_INVITETOBATTLERE = protocol;

    std::string from; // who invites
    std::string to;   // who is invited

    void layout(ByteForm& form);
    RECORD(InviteToBattleRe, (Record), (from, to))
};

} // namespace qm
