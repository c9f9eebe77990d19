#pragma once
#include "platform/data/Record.h"

// The messaging platform: account binding and customer service (packages `chirpbonding`, `chirpservice`).
namespace qm {

/// Request: binds the account.
struct Chirpbon : Record {
    static constexpr const char* servletName = "BondingChirpServlet";

    std::string openid; // open id on the messaging platform
    RECORD(Chirpbon, (Record), (openid))
};

/// Reply to "BondingChirpServlet".
struct ChirpbonRe : Record {
    int32_t state = 0; // -1 already bound
    RECORD(ChirpbonRe, (Record), (state))
};

/// Request without a body.
struct ChirpRw : Record {
    static constexpr const char* servletName = "ReceiveChirpRewardServlet";
    RECORD(ChirpRw, (Record), ())
};

/// Reply to "ReceiveChirpRewardServlet".
struct ChirpRwRe : Record {
    int32_t state = 0; // -1 not received
    RECORD(ChirpRwRe, (Record), (state))
};

/// Request: a new question.
struct QCSe : Record {
    static constexpr const char* NAME = "ChirpCustomServiceServlet";

    int32_t type = 0; // 0 fault report, 1 complaint, 2 suggestion, 3 other
    std::string title;
    std::string text;
    Ref<ByteArray> by; // a picture, or absent
    RECORD(QCSe, (Record), (type, title, text, by))
};

/// Reply: the player's questions, as lists index for index.
struct GchirpQ : Record {
    static constexpr const char* NAME = "ChirpGetAllQues";

    List<int32_t> ids;
    List<double> times;   // seconds since 1970
    List<int32_t> types;  // as in QCSe
    List<int32_t> status; // 1 accepted, 2 being handled, 3 not accepted
    RECORD(GchirpQ, (Record), (ids, times, types, status))
};

/// Request: a question's dialogue.
struct DiaI : Record {
    static constexpr const char* NAME = "ChirpGetDialog";

    int32_t id = 0;
    RECORD(DiaI, (Record), (id))
};

/// Reply to "ChirpGetDialog", as lists index for index.
struct ChirpDh : Record {
    static constexpr const char* NAME = "ChirpGetDialog";

    List<int32_t> dids;
    List<int32_t> gids;
    List<std::string> contents;
    List<double> create_times; // seconds since 1970
    RECORD(ChirpDh, (Record), (dids, gids, contents, create_times))
};

/// Request: a follow-up with a rating.
struct QEaI : Record {
    static constexpr const char* NAME = "ChirpEvaAndInqServlet";

    int32_t id = 0;
    std::string content;
    Ref<ByteArray> image; // a picture, or absent
    int32_t ev = 0;       // 0 content, 1 neutral, 2 not content
    RECORD(QEaI, (Record), (id, content, image, ev))
};

} // namespace qm
