#pragma once
#include "platform/data/Record.h"

#include <cmath>

// Mail with attachments (package `mail`).
namespace qm {

struct Att;
struct Em;

/// Request without a body.
struct RecEm : Record {
    static constexpr const char* serverletName = "RequestEmailBox";
    RECORD(RecEm, (Record), ())
};

/// Reply to "RequestEmailBox".
struct RecEmRe : Record {
    List<Ref<Em>> em;
    RECORD(RecEmRe, (Record), (em))
};

/// A mail.
struct Em : Record {
    double st = NAN; // sent
    double rt = NAN; // read
    int32_t id = 0;
    std::string sender;
    std::string subject;
    std::string text;
    List<Ref<Att>> dj; // attachments; entries may be absent
    int32_t isRead = 0;

    /// Whether an attachment waits to be received.
    bool hasAttach() const;
    RECORD(Em, (Record), (st, rt, id, sender, subject, text, dj, isRead))
};

/// An attachment.
struct Att : Record {
    int32_t id = 0;    // goods id or special award
    int32_t num = 0;   // count
    int32_t dur = 0;   // days of use, 0 none
    int32_t isRec = 0; // 1 received
    RECORD(Att, (Record), (id, num, dur, isRec))
};

/// Request: a mail was opened; no reply.
struct ReE : Record {
    static constexpr const char* serverletName = "ReadEmail";

    int32_t eid = 0;
    RECORD(ReE, (Record), (eid))
};

/// Request; no reply.
struct DelE : Record {
    static constexpr const char* servletName = "DeleteEmail";

    int32_t eid = 0;
    RECORD(DelE, (Record), (eid))
};

/// Request.
struct RecAtt : Record {
    static constexpr const char* servletName = "ReceiveAttachments";

    int32_t eid = 0;
    int32_t aindex = 0; // attachment from 0, -1 all
    RECORD(RecAtt, (Record), (eid, aindex))
};

/// Reply to "ReceiveAttachments".
struct RecAttRe : Record {
    List<int32_t> state; // for each attachment: 1 received now, -5 received without a tip, -1 warehouse full
    RECORD(RecAttRe, (Record), (state))
};

/// Push: a new mail arrived.
struct NewE : Record {
    RECORD(NewE, (Record), ())
};

} // namespace qm
