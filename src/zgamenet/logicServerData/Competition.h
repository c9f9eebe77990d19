#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

// Scheduled competitions and their rewards (packages `competition`, `race`).
namespace qm {

struct CmpDt;

/// Request: registers for a competition.
struct RegCmp : Record {
    static constexpr const char* serverletName = "RegistCompetition";

    int32_t cID = 0;
    RECORD(RegCmp, (Record), (cID))
};

/// Reply to "RegistCompetition".
struct RegCmpRe : Record {
    int32_t r = 0; // 0 conditions not met, 1 registered, 2 already registered, 3 full, 4 already started
    RECORD(RegCmpRe, (Record), (r))
};

/// Request.
struct GPCI : Record {
    static constexpr const char* serverletName = "GetPlayerCmpInfo";
    RECORD(GPCI, (Record), ())
};

/// Reply to "GetPlayerCmpInfo": the player's standing.
struct GPCIRe : Record {
    std::string n;  // name
    int32_t e = 0;  // experience
    int32_t m = 0;  // master points
    int32_t s = 0;  // glory points
    int32_t md = 0; // medals
    RECORD(GPCIRe, (Record), (n, e, m, s, md))
};

/// Reply to "GetCompetitionData", which goes without a body: the competitions now open.
struct CmpDts : Record {
    List<Ref<CmpDt>> cds;
    RECORD(CmpDts, (Record), (cds))
};

/// One open competition.
struct CmpDt : Record {
    int32_t cID = 0;
    int32_t rn = 0;  // players registered
    int32_t pn = 0;  // players taking part
    bool ia = false; // its room can be opened
    bool ir = false; // the player has registered
    RECORD(CmpDt, (Record), (cID, rn, pn, ia, ir))
};

/// Push: a round of a registered competition starts.
struct IPCmp : Record {
    int32_t cID = 0;
    RECORD(IPCmp, (Record), (cID))
};

/// Request: the answer to IPCmp.
struct IfPcpCmp : Record {
    static constexpr const char* serverletName = "IfParticipateCompetition";

    int32_t cID = 0;
    int32_t r = 0; // 1 takes part, 0 declines
    RECORD(IfPcpCmp, (Record), (cID, r))
};

/// Push: the competition battle is ready.
struct JnCtBI : Record {
    int32_t x = 0; // id of the battle relay server in the server list
    int32_t a = 0; // battle entry id, echoed in JoinLadderBattle
    bool d = false;
    RECORD(JnCtBI, (Record), (x, a, d))
};

/// Failure reply to "PlayerJoinLadderBattle" in a competition.
struct JnLdBRe : Record {
    bool s = false; // false: the player could not enter
    RECORD(JnLdBRe, (Record), (s))
};

/// Push: a competition was cancelled.
struct CCmp : Record {
    int32_t cID = 0;
    RECORD(CCmp, (Record), (cID))
};

/// A player's result in a competition round.
struct CmpRt : BattlePart<CmpRt> {
    int32_t vd = 0;  // glory points gained
    int32_t gm = 0;  // medals gained
    int32_t ms = 0;  // master points gained
    int32_t cr = 0;  // rank in the round
    int32_t crm = 0; // rank bound of the round
    int32_t cc = 0;  // round, from 0
    int32_t tn = 0;  // players in the round
    int32_t cID = 0; // competition id

    /// Whether this was the competition's last round.
    bool isFinal() const;
    /// 1 when the player goes on to the next round, 0 when the competition ends here.
    int32_t state() const;
    /// The competition in progress follows every result that is read.
    void filled() override;

    void layout(ByteForm& form);
    RECORD(CmpRt, (Record), (vd, gm, ms, cr, crm, cc, tn, cID))
};

/// Request: pays a reward with points.
struct ComExg : Record {
    static constexpr const char* serverletName = "ExchangeCompetitionReward";

    int32_t id = 0;
    RECORD(ComExg, (Record), (id))
};

/// Reply to "ExchangeCompetitionReward".
struct ComExgRe : Record {
    int32_t sts = 0;  // 0 exchanged, 1 conditions not met, 2 refused, 3 warehouse full
    int32_t slot = 0; // where the goods went
    int32_t flag = 0; // 0 a weapon, 1 equipment or a character, else a prop
    double st = NAN;  // start time
    int32_t ie = 0;   // equipment: its equip state
    RECORD(ComExgRe, (Record), (sts, slot, flag, st, ie))
};

/// Known to the server; nothing here acts on it.
struct BgCmp : Record {
    int32_t cID = 0;
    RECORD(BgCmp, (Record), (cID))
};

/// Request without an alias; nothing here posts it.
struct RaceRoom : Record {
    static constexpr const char* serverletName = "RequestEnrollPlayers";

    int32_t cid = 0;
    RECORD(RaceRoom, (Record), (cid))
};

/// Its answer.
struct RaceRoomRe : Record {
    int32_t cid = 0;
    int32_t cpp = 0;
    int32_t cep = 0;
    RECORD(RaceRoomRe, (Record), (cid, cpp, cep))
};

/// Its answer with lists.
struct RaceRoomMRe : Record {
    List<int32_t> cid;
    List<int32_t> cpp;
    List<int32_t> cep;
    RECORD(RaceRoomMRe, (Record), (cid, cpp, cep))
};

} // namespace qm
