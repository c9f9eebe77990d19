#pragma once
#include "platform/data/Record.h"

#include <cmath>

// Rooms: entering, settings, sides, readiness and the way into their battles (package `room`).
namespace qm {

struct BeginBattleInfo;
struct CrmPlayerInfo;
struct JoinRoomReInfo;
struct ObserverInfo;
struct PState;
struct PlayerInfo;
struct UserID;

/// Request: enters a room.
struct JoinRoom : Record {
    static constexpr const char* serverletName = "PlayerEnterRoom";

    int32_t rID = 0;
    Secret pwd;      // as typed, or the room's known password
    int32_t inv = 0; // 1: by accepting an invitation, 2: otherwise
    RECORD(JoinRoom, (Record), (rID, pwd, inv))
};

/// Success reply to "PlayerEnterRoom".
struct JoinRoomReSelf : Record {
    int32_t rID = 0;
    int32_t rl = 0;            // 2 entered; nothing else counts
    List<Ref<PlayerInfo>> pls; // the entering player included
    List<Ref<ObserverInfo>> obs;
    int32_t cnt = 0; // the room's message counter
    int32_t pl = 0;  // how many entries of pls are valid
    int32_t ol = 0;
    Ref<JoinRoomReInfo> r;
    RECORD(JoinRoomReSelf, (Record), (rID, rl, pls, obs, cnt, pl, ol, r))
};

/// A room's settings.
struct JoinRoomReInfo : Record {
    int32_t tT = 0;  // total battle time in seconds
    int32_t bT = 0;  // rebirth time in seconds
    int32_t wR = 0;  // win-rule index
    int32_t wT = 0;  // win target
    int32_t mN = 0;  // mode id
    int32_t pMN = 0; // most players allowed
    int32_t cO = 0;
    int32_t ia = 0;  // 1: players may join the running battle
    int32_t mID = 0; // map id
    int32_t rs = 0;  // 1 waiting, 2 in battle
    RECORD(JoinRoomReInfo, (Record), (tT, bT, wR, wT, mN, pMN, cO, ia, mID, rs))
};

/// A player in the room.
struct PlayerInfo : Record {
    Ref<UserID> pID;
    int32_t bID = 0;   // broadcast id: the player's key in the room
    std::string p2pID; // peer address
    int32_t sd = 0;    // side, 1 or 2
    int32_t st = 0;    // 0 not ready, 1 ready, 2 in battle
    double x = NAN, y = NAN, z = NAN;
    Ref<CrmPlayerInfo> p;
    RECORD(PlayerInfo, (Record), (pID, bID, p2pID, sd, st, x, y, z, p))
};

/// An observer of the room.
struct ObserverInfo : Record {
    Ref<UserID> pID;
    int32_t bID = 0;
    std::string p2pID;
    Ref<CrmPlayerInfo> p;
    RECORD(ObserverInfo, (Record), (pID, bID, p2pID, p))
};

/// Failure reply to "PlayerEnterRoom".
struct JoinRoomReFailSelf : Record {
    int32_t rlt = 0; // 0, 1, 8 to 11: each a reason with a text of its own
    RECORD(JoinRoomReFailSelf, (Record), (rlt))
};

/// Push to the room: another player entered.
struct JoinRoomBroadCast : Record {
    Ref<UserID> pID;
    int32_t bID = 0;
    std::string p2pID;
    int32_t rID = 0;
    int32_t sd = 0;
    int32_t st = 0;
    double x = NAN, y = NAN, z = NAN;
    Ref<CrmPlayerInfo> p;
    int32_t cnt = 0;
    RECORD(JoinRoomBroadCast, (Record), (pID, bID, p2pID, rID, sd, st, x, y, z, p, cnt))
};

/// Request of the owner: changes one setting.
struct SetRoom : Record {
    static constexpr const char* serverletName = "ConfigRoom";

    // 1 mode, 2 map, 3 win rule, 4 win target, 5 rebirth time, 6 joining a running battle, 7 team balancing
    int32_t type = 0;
    int32_t vs = 0; // the new value
    int32_t rID = 0;
    RECORD(SetRoom, (Record), (type, vs, rID))
};

/// Answer to "ConfigRoom", for everyone in the room.
struct SetRoomRe : Record {
    int32_t rlt = 0; // 99 applied
    int32_t rID = 0;
    int32_t type = 0; // as in SetRoom
    List<int32_t> vs; // the new value first
    int32_t cnt = 0;
    RECORD(SetRoomRe, (Record), (rlt, rID, type, vs, cnt))
};

/// Failure reply to "ConfigRoom".
struct SetRoomReF : Record {
    int32_t rlt = 0; // 0 refused, 1 a limit
    int32_t rID = 0;
    int32_t type = 0;
    List<int32_t> vs;
    RECORD(SetRoomReF, (Record), (rlt, rID, type, vs))
};

/// Request: takes a side.
struct SelectTeam : Record {
    static constexpr const char* serverletName = "PlayerChooseSide";

    int32_t sd = 0;
    RECORD(SelectTeam, (Record), (sd))
};

/// Answer to "PlayerChooseSide", for everyone in the room.
struct SelectTeamRe : Record {
    int32_t rlt = 0; // 99 applied
    int32_t bID = 0;
    int32_t sd = 0;
    int32_t cnt = 0;
    RECORD(SelectTeamRe, (Record), (rlt, bID, sd, cnt))
};

/// Failure reply to "PlayerChooseSide".
struct SelectTeamReF : Record {
    int32_t rlt = 0;
    int32_t sd = 0; // the side that the sender keeps
    RECORD(SelectTeamReF, (Record), (rlt, sd))
};

/// Request: ready or not.
struct PlayerPrepare : Record {
    static constexpr const char* serverletName = "PlayerPrepare";

    int32_t pp = 0; // 1 ready, 0 not ready
    RECORD(PlayerPrepare, (Record), (pp))
};

/// Answer to "PlayerPrepare", for everyone in the room.
struct PlayerPrepareRe : Record {
    int32_t rlt = 0; // 99 applied
    int32_t bID = 0;
    int32_t pp = 0;
    int32_t cnt = 0;
    RECORD(PlayerPrepareRe, (Record), (rlt, bID, pp, cnt))
};

/// Failure reply to "PlayerPrepare": the sender is not ready.
struct PlayerPrepareReF : Record {
    RECORD(PlayerPrepareReF, (Record), ())
};

/// Request of the owner: removes a player.
struct KickPlayer : Record {
    static constexpr const char* serverletName = "KickPlayer";

    int32_t kId = 0; // broadcast id
    RECORD(KickPlayer, (Record), (kId))
};

/// Answer to "KickPlayer", for everyone in the room.
struct KickPlayerReS : Record {
    int32_t bId = 0; // who was removed
    int32_t rN = 0;  // players left
    RECORD(KickPlayerReS, (Record), (bId, rN))
};

/// Failure reply to "KickPlayer".
struct KickPlayerReFail : Record {
    int32_t rlt = 0;
    RECORD(KickPlayerReFail, (Record), (rlt))
};

/// Request without a body.
struct PlayerLeaveRoom : Record {
    static constexpr const char* serverletName = "PlayerLeaveRoom";
    RECORD(PlayerLeaveRoom, (Record), ())
};

/// Answer to "PlayerLeaveRoom", for everyone in the room.
struct PlayerLeaveRoomRe : Record {
    int32_t rlt = 0; // 99 left
    int32_t bID = 0; // who left
    int32_t rID = 0;
    int32_t cnt = 0;
    int32_t oID = 0; // the owner from now on
    RECORD(PlayerLeaveRoomRe, (Record), (rlt, bID, rID, cnt, oID))
};

/// Failure reply to "PlayerLeaveRoom".
struct PlayerLeaveRoomReF : Record {
    int32_t rlt = 0; // 4: back to the hall all the same
    RECORD(PlayerLeaveRoomReF, (Record), (rlt))
};

/// Request without a body.
struct BeginBattle : Record {
    static constexpr const char* serverletName = "BeginBattle";
    RECORD(BeginBattle, (Record), ())
};

/// Failure reply to "BeginBattle".
struct BeginBattleReF : Record {
    int32_t rlt = 0; // 0: the battle failed to start
    RECORD(BeginBattleReF, (Record), (rlt))
};

/// Push to the room: its battle has begun.
struct BeginBattleReB : Record {
    int32_t rlt = 0; // 5 begun; nothing else counts
    int32_t cnt = 0;
    List<Ref<PState>> pss;
    RECORD(BeginBattleReB, (Record), (rlt, cnt, pss))
};

/// A player's state as the battle begins.
struct PState : Record {
    int32_t bID = 0;
    int32_t pp = 0;
    RECORD(PState, (Record), (bID, pp))
};

/// Push to a player who is to enter the room's battle.
struct JoinRoomBattleInfo : Record {
    int32_t a = 0; // battle entry id, echoed in JoinLadderBattle
    RECORD(JoinRoomBattleInfo, (Record), (a))
};

/// Failure reply to "PlayerJoinBattle", which goes without a body.
struct JoinBattleReF : Record {
    int32_t rlt = 0; // 1: a limit
    RECORD(JoinBattleReF, (Record), (rlt))
};

/// Push to the room: a player joined the running battle.
struct JoinBattlReB : Record {
    int32_t bid = 0;
    RECORD(JoinBattlReB, (Record), (bid))
};

/// Push to the room: its battle is over.
struct RoomBattleOver : Record {
    RECORD(RoomBattleOver, (Record), ())
};

/// Known to the server; battles begin by LdBgnRe instead.
struct BeginBattleRe : Record {
    List<Ref<BeginBattleInfo>> brs;
    int32_t len = 0;
    int32_t cnt = 0;
    RECORD(BeginBattleRe, (Record), (brs, len, cnt))
};

/// Known to the server; battles begin by LdBgnRe instead.
struct JoinBattleReS : Record {
    int32_t len = 0;
    List<Ref<BeginBattleInfo>> brs;
    int32_t cnt = 0;
    RECORD(JoinBattleReS, (Record), (len, brs, cnt))
};

/// One participant in the two replies above.
struct BeginBattleInfo : Record {
    int32_t bID = 0;
    List<Value> pks;
    double inT = NAN;
    double hj = NAN;
    int32_t rId = 0;
    int32_t brId = 0;
    int32_t role = 0;
    int32_t vip = 0;
    int32_t ls = 0;
    int32_t rk = 0;
    RECORD(BeginBattleInfo, (Record), (bID, pks, inT, hj, rId, brId, role, vip, ls, rk))
};

} // namespace qm
