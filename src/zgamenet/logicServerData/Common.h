#pragma once
#include "platform/data/Record.h"

// Training course, new-player guide and a purchase through the messaging platform (package `common`).
namespace qm {

/// Request, posted with an empty record.
struct NewerTrainStart : Record {
    static constexpr const char* serverletName = "NewerTrainStart";
    RECORD(NewerTrainStart, (Record), ())
};

/// Request: the training course is over.
struct NewerTrainEnd : Record {
    static constexpr const char* serverletName = "NewerTrainEnd";

    int32_t tp = 0; // 1 finished, 2 left before its end
    RECORD(NewerTrainEnd, (Record), (tp))
};

/// Request, posted with an empty record.
struct NewerGuideStart : Record {
    static constexpr const char* serverletName = "NewerGuide";
    RECORD(NewerGuideStart, (Record), ())
};

/// Known to the server; nothing here posts it.
struct BuyVdInHanwei : Record {
    static constexpr const char* serverletName = "BuyVdInHanwei";

    std::string openid;
    Secret openkey;
    std::string pf;
    Secret pfkey;
    std::string num; // amount
    RECORD(BuyVdInHanwei, (Record), (openid, openkey, pf, pfkey, num))
};

/// Its reply.
struct BuyVdInHanweiRe : Record {
    int32_t rt = 0;
    std::string url_params;
    Secret token;
    std::string msg;
    RECORD(BuyVdInHanweiRe, (Record), (rt, url_params, token, msg))
};

} // namespace qm
