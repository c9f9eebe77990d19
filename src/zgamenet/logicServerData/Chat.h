#pragma once
#include "platform/data/Record.h"

#include <cmath>

// Chat, the operators' lines and notices to everyone (package `chat`).
namespace qm {

struct BannerI;
struct UserID;

/// Request: a line.
struct Chat : Record {
    static constexpr const char* serverletName = "ChatBroadcast";

    int32_t tp = 0;  // channel: 0 copy of a battle line, 1 battle, 2 own side, 6 clan, 7 scene, 8 world, 9 private
    std::string ct;  // the line, filtered
    int32_t p = 0;   // scene of the sender
    Ref<UserID> tid; // private: to whom
    RECORD(Chat, (Record), (tp, ct, p, tid))
};

/// Push: a line. Channels as in Chat, and 5 a system line of the client itself, 16 a world-wide system line.
struct ChatRe : Record {
    std::string f; // sender's name
    std::string ct;
    int32_t tp = 0;
    Ref<UserID> fid;   // the sender
    int32_t p = 0;     // sender's scene
    int32_t vl = 0;    // sender's membership level
    bool isfb = false; // sent from the chat-box client
    // the sender's membership on the messaging platform
    int32_t isvip = 0, viplevel = 0, isyearvip = 0, ishighvip = 0;
    int32_t quality = 0; // sender's membership advance level
    RECORD(ChatRe, (Record), (f, ct, tp, fid, p, vl, isfb, isvip, viplevel, isyearvip, ishighvip, quality))
};

/// Push: an operator's timed line.
struct GMSysMsgCreate : Record {
    int32_t id = 0;
    int32_t tp = 0;  // 1 in the chat panel, 2 in the marquee
    double st = NAN; // start
    double et = NAN; // end
    std::string ct;
    int32_t ts = 0; // how often it is shown between them
    RECORD(GMSysMsgCreate, (Record), (id, tp, st, et, ct, ts))
};

/// Push: withdraws a timed line.
struct GMSysMsgCancle : Record {
    int32_t id = 0;
    RECORD(GMSysMsgCancle, (Record), (id))
};

/// Push: the chat mode changes.
struct GMNs : Record {
    bool ias = false;
    RECORD(GMNs, (Record), (ias))
};

/// Push: a lucky player.
struct WldMsg : Record {
    static constexpr int32_t TYPE_SHOOTING = 0;

    int32_t type = 0;
    Ref<UserID> ac;
    std::string n; // name
    int32_t v = 0; // award number of the shooting range
    RECORD(WldMsg, (Record), (type, ac, n, v))
};

/// Push: lines for the marquee.
struct Banner : Record {
    List<Ref<BannerI>> b;
    RECORD(Banner, (Record), (b))
};

/// One of them.
struct BannerI : Record {
    int32_t t = 0; // banner type, 1 to 12
    std::string n; // player's name
    int32_t v = 0; // the type's value
    RECORD(BannerI, (Record), (t, n, v))
};

} // namespace qm
