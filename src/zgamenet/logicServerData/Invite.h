#pragma once
#include "platform/data/Record.h"

// Inviting friends into a room (package `invite`).
namespace qm {

struct GetFriendListInfo;
struct UserID;

/// Request; the sender gets no reply.
struct Invite : Record {
    static constexpr const char* serverletName = "InviteFriend";

    List<Ref<UserID>> fids; // on the sender's own platform
    RECORD(Invite, (Record), (fids))
};

/// Push to an invited player.
struct InviteRe : Record {
    int32_t hID = 0; // channel index of the room
    int32_t rID = 0;
    int32_t mid = 0; // map id
    int32_t mN = 0;  // mode id
    int32_t wR = 0;  // win-rule index
    int32_t wT = 0;  // win target
    std::string inN; // name of the inviting player
    Ref<UserID> fid; // the inviting player
    RECORD(InviteRe, (Record), (hID, rID, mid, mN, wR, wT, inN, fid))
};

/// Request: which friends can be invited.
struct GetFriendList : Record {
    static constexpr const char* serverletName = "GetInviteFriend";

    List<Ref<UserID>> fids; // the whole friend list
    RECORD(GetFriendList, (Record), (fids))
};

/// Reply to "GetInviteFriend".
struct GetFriendListRe : Record {
    List<Ref<GetFriendListInfo>> gfi;
    RECORD(GetFriendListRe, (Record), (gfi))
};

/// A friend who can be invited.
struct GetFriendListInfo : Record {
    Ref<UserID> aid;
    std::string n;                                                 // name
    std::string zd;                                                // clan name
    int32_t lv = 0;                                                // level
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0; // the messaging platform's membership
    RECORD(GetFriendListInfo, (Record), (aid, n, zd, lv, isvip, viplevel, isyearvip, ishighvip))
};

} // namespace qm
