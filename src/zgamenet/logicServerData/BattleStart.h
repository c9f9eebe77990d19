#pragma once
#include "platform/data/Record.h"

#include <cmath>

// How every battle of the lobby is joined and started on a battle relay server (package `ladder`).
namespace qm {

struct BtlIf;
struct LdBgnReI;
struct UserID;

/// Push: a match is made and its battle ready.
struct JoinLadderBattleInfo : Record {
    int32_t x = 0;  // id of the battle relay server in the server list
    int32_t a = 0;  // battle entry id, echoed in JoinLadderBattle
    bool d = false; // the battle was already running for the player
    RECORD(JoinLadderBattleInfo, (Record), (x, a, d))
};

/// Request on the battle relay server: enters the battle.
struct JoinLadderBattle : Record {
    static constexpr const char* serlvetName = "PlayerJoinLadderBattle";

    int32_t a = 0;     // entry id of the notice
    std::string p2pID; // the player's peer address on the battle connection
    RECORD(JoinLadderBattle, (Record), (a, p2pID))
};

/// Reply to "PlayerJoinLadderBattle": the battle begins.
struct LdBgnRe : Record {
    Ref<BtlIf> ri;
    List<Ref<LdBgnReI>> brs;
    int32_t len = 0; // how many entries of brs are valid; 0 is an error
    int32_t cnt = 0; // the battle's message counter
    int32_t mT = 0;  // 0 single match, 1 team match
    int32_t xSvId = 0;
    RECORD(LdBgnRe, (Record), (ri, brs, len, cnt, mT, xSvId))
};

/// A battle's settings.
struct BtlIf : Record {
    int32_t mId = 0;    // mode id
    int32_t mpId = 0;   // map id
    int32_t wr = 0;     // win-rule index
    int32_t wt = 0;     // win target
    int32_t tT = 0;     // total battle time in seconds
    int32_t wTm = 0;    // invincible time after (re)birth in seconds
    int32_t rTm = 0;    // rebirth time in seconds
    int32_t cCmp = 0;   // competition stage: 0 preliminary, 1 second round, 2 final
    int32_t cRound = 0; // round within the stage, from 0
    int32_t cID = 0;    // competition id
    int32_t sid = 0;    // the battle server's id
    RECORD(BtlIf, (Record), (mId, mpId, wr, wt, tT, wTm, rTm, cCmp, cRound, cID, sid))
};

/// One participant.
struct LdBgnReI : Record {
    int32_t bID = 0; // broadcast id: the participant's key in the battle
    // weapon packages in slot order, each with a list wps of records with id and njd; entries may be absent
    List<Value> pks;
    double inT = NAN;        // invincible time
    double hj = NAN;         // armour
    int32_t rId = 0;         // character id
    List<int32_t> ornaments; // adornment ids
    int32_t brId = 0;        // infection-mode character id
    int32_t vip = 0;         // membership points
    int32_t quality = 0;     // membership advance level
    Ref<UserID> pID;
    std::string p2pID; // peer address
    int32_t sd = 0;    // side, 1 or 2
    int32_t st = 0;    // player state, as in the room
    double x = NAN, y = NAN, z = NAN;
    std::string n;   // name
    int32_t l = 0;   // level
    int32_t rTs = 0; // ladder flights so far
    int32_t cnt = 0;
    int32_t mT = 0;     // match type
    int32_t ls = 0;     // ladder points
    int32_t rk = 0;     // ladder ranking
    int32_t kC = 0;     // kills so far
    int32_t dC = 0;     // deaths so far
    std::string tn;     // clan name
    bool isFB = false;  // came through the game-box client
    std::string ct;     // title key
    bool isC4p = false; // wears the pliers, with which bombs take half the time
    RECORD(LdBgnReI, (Record),
           (bID, pks, inT, hj, rId, ornaments, brId, vip, quality, pID, p2pID, sd, st, x, y, z, n, l, rTs, cnt, mT, ls,
            rk, kC, dC, tn, isFB, ct, isC4p))
};

/// Push to a running battle: a player entered it.
struct LdBgnReB : Record {
    Ref<LdBgnReI> inf;
    int32_t cnt = 0;
    RECORD(LdBgnReB, (Record), (inf, cnt))
};

/// Answer to "QuitLadderBattle", which goes without a body, for everyone in the battle: a player left.
struct LdQBtl : Record {
    int32_t bid = 0;
    int32_t cnt = 0;
    RECORD(LdQBtl, (Record), (bid, cnt))
};

/// Failure reply to "QuitLadderBattle".
struct LdQBtlF : Record {
    RECORD(LdQBtlF, (Record), ())
};

/// Request and its reply: an unfinished battle.
struct ReconnectLadderBattleResponse : Record {
    static constexpr const char* serlvetName = "AReCB";

    bool f = false; // posted: take it up or give it up; answered: it can be rejoined
    RECORD(ReconnectLadderBattleResponse, (Record), (f))
};

} // namespace qm
