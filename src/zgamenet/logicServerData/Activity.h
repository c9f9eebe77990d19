#pragma once
#include "platform/data/Record.h"

// Attendance, top payers and online-time events (package `activity`).
namespace qm {

struct AtnGs;
struct PPy;

/// Reply to "AtnStatus", which goes without a body: this month's attendance.
struct Atn : Record {
    int32_t fc = 0; // free make-ups left
    int32_t pc = 0;
    int32_t dt = 0;       // days attended: day d is bit 31 - d
    List<Ref<AtnGs>> res; // the month's rewards

    /// The 31 days of the month, 1 attended and 0 not.
    std::vector<int32_t> states() const;
    /// Days attended.
    int32_t ljNum() const;
    /// Longest run of days attended.
    int32_t lxNum() const;
    RECORD(Atn, (Record), (fc, pc, dt, res))
};

/// One reward.
struct AtnGs : Record {
    int32_t t = 0; // reward type
    int32_t d = 0; // days that it needs
    int32_t s = 0; // 0 locked, 1 can be taken, 2 taken
    RECORD(AtnGs, (Record), (t, d, s))
};

/// Request: takes a reward.
struct AtnGft : Record {
    static constexpr const char* serverletName = "ReceiveAtnGift";

    int32_t tp = 0; // its type
    int32_t d = 0;  // its days
    RECORD(AtnGft, (Record), (tp, d))
};

/// Reply to "ReceiveAtnGift".
struct AtnGftRe : Record {
    int32_t res = 0; // 0 taken, 1 refused, 2 warehouse full
    RECORD(AtnGftRe, (Record), (res))
};

/// Request: makes up a day.
struct AtnPat : Record {
    static constexpr const char* serverletName = "PatchAttendance";

    int32_t pd = 0; // day of the month
    RECORD(AtnPat, (Record), (pd))
};

/// Reply to "PatchAttendance".
struct AtnPatRe : Record {
    int32_t res = 0; // 0 made up
    RECORD(AtnPatRe, (Record), (res))
};

/// Reply: the top payers.
struct TpP : Record {
    static constexpr const char* servletName = "GetTopPay";

    List<Ref<PPy>> pys; // in rank order
    RECORD(TpP, (Record), (pys))
};

/// One of them.
struct PPy : Record {
    std::string n;     // name
    int32_t pn = 0;    // amount paid
    int32_t index = 0; // rank, set by the receiver
    RECORD(PPy, (Record), (n, pn, index))
};

/// Push: online-time events; also the body of "MorvaneTimeServlet", with only flag set.
struct GMDW : Record {
    int32_t cot = 0;  // minutes counted for the goals of 30 and 60 minutes
    int32_t cotd = 0; // 1: the goal of 15 minutes is reached
    int32_t d = 0;    // how many of the goals of 30 and 60 minutes are reached
    int32_t oot = 0;  // minutes counted for the one-hour event
    int32_t od = 0;   // state of the one-hour event
    int32_t st = 0;   // server time in seconds
    int32_t flag = 0; // posted: 0 the one-hour event starts, 1 a goal is reached
    RECORD(GMDW, (Record), (cot, cotd, d, oot, od, st, flag))
};

/// An operators' activity of one of five kinds; fields beyond these are kept.
struct GMAt : OpenRecord {
    int32_t id = 0;
    int32_t tp = 0;
    int32_t tt = 0;
    int32_t ttt = 0;
    uint32_t st = 0;
    uint32_t et = 0;
    int32_t sid = 0;
    int32_t n = 0;
    int32_t g = 0;
    int32_t e = 0;
    int32_t s = 0;
    int32_t m = 0;
    RECORD(GMAt, (OpenRecord), (id, tp, tt, ttt, st, et, sid, n, g, e, s, m))
};

/// Known to the server; nothing here acts on it.
struct GMAts : Record {
    List<Value> ats;
    RECORD(GMAts, (Record), (ats))
};

/// Known to the server; nothing here acts on it.
struct GMARe : Record {
    int32_t s = 0;
    int32_t r = 0;
    int32_t tr = 0;
    RECORD(GMARe, (Record), (s, r, tr))
};

/// Known to the server; nothing here acts on it.
struct GMSARe : Record {
    int32_t id = 0;
    RECORD(GMSARe, (Record), (id))
};

} // namespace qm
