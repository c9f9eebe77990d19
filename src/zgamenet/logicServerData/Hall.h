#pragma once
#include "platform/data/Record.h"

// Channels, halls, room lists and the change to another relay server (packages `channel`, `changeZServer`, `hall`).
namespace qm {

struct ChannelInfo;
struct RoomInfo;
struct UserID;

/// Request: enters a channel's hall.
struct EnterHall : Record {
    static constexpr const char* serverletName = "PlayerEnterHall";

    int32_t hID = 0; // index in the channel list
    RECORD(EnterHall, (Record), (hID))
};

/// Reply to "PlayerEnterHall".
struct EnterHallRe : Record {
    int32_t rlt = 0; // 99 entered
    int32_t hID = 0;
    RECORD(EnterHallRe, (Record), (rlt, hID))
};

/// Request: the halls of a channel kind.
struct Refresh : Record {
    static constexpr const char* serverletName = "HallRefresh";

    int32_t z = 0;  // channel kind: 1 ladder, 2 free, 3 infection mode, 4 clan
    int32_t op = 0; // 0 the list is first shown, 1 a refresh
    Refresh() = default;
    Refresh(int32_t kind, int32_t operation) : z(kind), op(operation) {}
    RECORD(Refresh, (Record), (z, op))
};

/// Reply to "HallRefresh".
struct RefreshRe : Record {
    List<Ref<ChannelInfo>> his = List<Ref<ChannelInfo>>::of(); // replaces the channel list that came with the login
    RECORD(RefreshRe, (Record), (his))
};

/// Known to the server; nothing here posts it.
struct ConnectToZServer : Record {
    Ref<UserID> pID;
    std::string p2pID;
    int32_t hID = 0;
    RECORD(ConnectToZServer, (Record), (pID, p2pID, hID))
};

/// Known to the server; nothing here acts on it.
struct DisconnectZServer : Record {
    int32_t rlt = 0;
    RECORD(DisconnectZServer, (Record), (rlt))
};

/// Request: moves the player to another relay server; posted on the link that is about to be left.
struct ChangeZServer : Record {
    static constexpr const char* servletName = "PlayerChangeZServer";

    int32_t xSer = 0;  // port of the target's main relay server
    int32_t bID = 0;   // the player's broadcast id on the new connection
    std::string p2pID; // the player's peer address on the new connection
    RECORD(ChangeZServer, (Record), (xSer, bID, p2pID))
};

/// Reply to "PlayerChangeZServer".
struct ChangeZServerRe : Record {
    int32_t rlt = 0; // 99 moved
    RECORD(ChangeZServerRe, (Record), (rlt))
};

/// Reply to "ListRoom", which goes without a body.
struct ListRoomRe : Record {
    int32_t hID = 0;
    List<Ref<RoomInfo>> rms;
    RECORD(ListRoomRe, (Record), (hID, rms))
};

/// One room as its hall lists it.
struct RoomInfo : Record {
    int32_t id = 0;
    std::string n;   // name
    int32_t mt = 0;  // mode id
    int32_t mid = 0; // map id
    int32_t pN = 0;  // players now in the room
    int32_t tN = 0;  // most players allowed
    int32_t st = 0;  // 1 waiting, 2 in battle
    std::string oN;  // owner's name
    int32_t wT = 0;  // win target
    int32_t wR = 0;  // win-rule index
    int32_t ia = 0;  // 1: players may join the running battle
    int32_t pwd = 0; // 1: the room has a password
    int32_t vip = 0; // owner's membership level
    int32_t vq = 0;  // owner's membership advance level
    int32_t ib = 0;  // 1: team balancing is on
    RECORD(RoomInfo, (Record), (id, n, mt, mid, pN, tN, st, oN, wT, wR, ia, pwd, vip, vq, ib))
};

/// Request: one room by its id.
struct FindRm : Record {
    static constexpr const char* serverletName = "FindRoom";

    int32_t id = 0;
    RECORD(FindRm, (Record), (id))
};

/// Reply to "FindRoom".
struct FindRmRe : Record {
    int32_t rlt = 0; // 99 found
    Ref<RoomInfo> ri;
    RECORD(FindRmRe, (Record), (rlt, ri))
};

/// Request: creates a room owned by the sender.
struct CreateRoom : Record {
    static constexpr const char* serverletName = "CreateRoom";

    std::string rNm; // name
    Secret pwd;      // empty for none
    int32_t wR = 0;  // win-rule index
    int32_t wT = 0;  // win target
    int32_t mN = 0;  // mode id
    int32_t pMN = 0; // most players allowed
    int32_t tT = 0;  // total battle time in seconds
    int32_t cO = 0;  // always 0
    int32_t ia = 0;  // 1: players may join the running battle
    int32_t ih = 0;
    int32_t mid = 0; // map id
    int32_t ib = 0;  // 1: team balancing is on
    RECORD(CreateRoom, (Record), (rNm, pwd, wR, wT, mN, pMN, tT, cO, ia, ih, mid, ib))
};

/// Reply to "CreateRoom".
struct CreateRoomRe : Record {
    int32_t rlt = 0; // 99 created, 126 bad data, 2 the hall is full
    int32_t rId = 0;
    int32_t cnt = 0; // the room's message counter
    RECORD(CreateRoomRe, (Record), (rlt, rId, cnt))
};

/// Request: leaves the hall.
struct LeaveHall : Record {
    static constexpr const char* serverletName = "PlayerLeaveHall";

    int32_t bID = 0; // the player's own broadcast id
    RECORD(LeaveHall, (Record), (bID))
};

/// Reply to "PlayerLeaveHall".
struct LeaveHallRe : Record {
    int32_t rlt = 0; // 99 left
    RECORD(LeaveHallRe, (Record), (rlt))
};

/// A player as the room shows them.
struct CrmPlayerInfo : Record {
    std::string n;                                                 // name
    int32_t l = 0;                                                 // level
    int32_t ih = 0;                                                // 1: the room's owner
    int32_t amid = 0;                                              // character id
    int32_t vip = 0;                                               // membership points
    std::string tn;                                                // clan name
    int32_t quality = 0;                                           // membership advance level
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0; // the messaging platform's membership
    bool isFB = false;                                             // came through the game-box client
    RECORD(CrmPlayerInfo, (Record), (n, l, ih, amid, vip, tn, quality, isvip, viplevel, isyearvip, ishighvip, isFB))
};

} // namespace qm
