#pragma once
#include "platform/data/Record.h"

#include <cmath>

// Lists of players, friends and the blacklist (packages `common`, `friend`).
namespace qm {

struct PlayerBroadcastInfo;
struct UserID;

/// Request: a list of players.
struct GetPlayers : Record {
    static constexpr const char* serverletName = "PlayerBroadcast";

    int32_t tp = 0;       // 0 friends, 1 players in the hall, 2 blacklist, 3 clan members
    List<Ref<UserID>> ps; // the friends or the blacklist
    RECORD(GetPlayers, (Record), (tp, ps))
};

/// Reply to "PlayerBroadcast".
struct PlayerBroadcastRe : Record {
    int32_t tp = 0;
    List<Ref<PlayerBroadcastInfo>> pis;
    RECORD(PlayerBroadcastRe, (Record), (tp, pis))
};

/// A player in a list.
struct PlayerBroadcastInfo : Record {
    Ref<UserID> aid;
    std::string n;    // name
    int32_t l = 0;    // level; in the hall's list the experience
    int32_t iv = 0;   // membership points
    int32_t st = 0;   // 1 online
    int32_t amid = 0; // character id
    int32_t vl = 0;   // membership level
    std::string zd;   // clan name
    double lastlogouttime = NAN;
    int32_t quality = 0;                                           // membership advance level
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0; // the messaging platform's membership
    bool isMsg = false;                                            // set here for pending friend-add messages
    RECORD(PlayerBroadcastInfo, (Record),
           (aid, n, l, iv, st, amid, vl, zd, lastlogouttime, quality, isvip, viplevel, isyearvip, ishighvip, isMsg))
};

/// Request.
struct AddFriend : Record {
    static constexpr const char* serverletName = "AddFriend";

    Ref<UserID> aid;
    RECORD(AddFriend, (Record), (aid))
};

/// Reply to "AddFriend".
struct AddFriendRe : Record {
    int32_t status = 0; // 0 added, 1 list full
    RECORD(AddFriendRe, (Record), (status))
};

/// Request: tells a player that they were added; the sender gets no reply.
struct SendAddFriend : Record {
    static constexpr const char* serverletName = "SendAddFriend";

    Ref<UserID> aid;
    RECORD(SendAddFriend, (Record), (aid))
};

/// Push to the player who was added.
struct SendAddFriendRe : Record {
    std::string n; // by whom
    RECORD(SendAddFriendRe, (Record), (n))
};

/// Request.
struct RemoveFriend : Record {
    static constexpr const char* serverletName = "RemoveFriend";

    Ref<UserID> aid;
    RECORD(RemoveFriend, (Record), (aid))
};

/// Reply to "RemoveFriend".
struct RemoveFriendRe : Record {
    int32_t status = 0; // 1 removed
    RECORD(RemoveFriendRe, (Record), (status))
};

/// Request.
struct AddBlack : Record {
    static constexpr const char* serverletName = "AddBlack";

    Ref<UserID> aid;
    RECORD(AddBlack, (Record), (aid))
};

/// Reply to "AddBlack".
struct AddBlackRe : Record {
    int32_t status = 0; // 0 added
    RECORD(AddBlackRe, (Record), (status))
};

/// Request.
struct RemoveBlack : Record {
    static constexpr const char* serverletName = "RemoveBlack";

    Ref<UserID> aid;
    RECORD(RemoveBlack, (Record), (aid))
};

/// Reply to "RemoveBlack".
struct RemoveBlackRe : Record {
    int32_t status = 0; // 1 removed
    RECORD(RemoveBlackRe, (Record), (status))
};

} // namespace qm
