#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

// Challenge stages (package `challenge`).
namespace qm {

struct Pss;

/// Reply to "GetChallengeState", which goes without a body.
struct ChlgStaR : Record {
    List<Ref<Pss>> pss;
    RECORD(ChlgStaR, (Record), (pss))
};

/// A stage.
struct Pss : Record {
    int32_t id = 0;
    int32_t op = 0; // 0 locked
    int32_t cp = 0; // 1 completed
    int32_t rd = 0; // best time in seconds, 0 none
    RECORD(Pss, (Record), (id, op, cp, rd))
};

/// Request.
struct ChlgStr : Record {
    static constexpr const char* serlvetName = "ChallengeStart";

    int32_t id = 0;
    RECORD(ChlgStr, (Record), (id))
};

/// Reply to "ChallengeStart".
struct ChlgStrR : Record {
    int32_t rlt = 0; // 0 starts, 1 not open, 2 already done
    RECORD(ChlgStrR, (Record), (rlt))
};

/// Request: the challenge's battle has started.
struct ChlgBSta : Record {
    static constexpr const char* servletName = "ChallengeBattleState";
    RECORD(ChlgBSta, (Record), ())
};

/// Request: the challenge's battle is over.
struct ChlgEndRequest : Record {
    static constexpr const char* serveletName = "ChallengeEnd";
    RECORD(ChlgEndRequest, (Record), ())
};

/// The challenge's result.
struct ChlgEndR : BattleMessage<ChlgEndR, 64> {
    static constexpr int32_t PROTOCOL_CHLGENDR = protocol;

    int32_t win = 0;  // 0 won, 1 lost
    int32_t ib = 0;   // 0: the battle shows the record panel
    int32_t tm = 0;   // time taken in seconds
    int32_t exp = 0;  // experience gained
    int32_t gold = 0; // gold gained

    void layout(ByteForm& form);
    RECORD(ChlgEndR, (Record), (win, ib, tm, exp, gold))
};

} // namespace qm
