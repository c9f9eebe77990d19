#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct CCmp;
struct CmpDts;
struct CompetitionEliminateBattle;
struct GPCIRe;
struct JnCtBI;
struct LdBgnRe;
struct LdBgnReI;
struct LdQBtl;
struct RegCmpRe;

/// Competitions: registration, the server's call to take part when one begins, the battles, and the prizes.
class RaceProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "RaceProxy";
    RaceProxy() : BaseProxy(NAME) {}

    // --- The list, the player's own record, prizes ---------------------------------------------------------------
    struct Statics {
        Ref<GPCIRe> self; // the player's standing; null until received
    };
    static Statics& s();
    Ref<CmpDts> cmpdts; // the open competitions; null until received
    void goRace();
    void getRaceState();
    /// Never calls back: the answer is sent as "RACE_RECEIVE_MYSELF_INFO".
    void getSelfInfo(const Function<void(const Ref<GPCIRe>&)>& callback = {});
    void registCompetition(int32_t id, const Function<void(const Ref<RegCmpRe>&)>& callback = {});
    void exReward(int32_t id, const Function<void()>& callBack = {}); // never calls back

    // --- The server's call to take part when a competition begins ------------------------------------------------
    int32_t accepted = 0; // id of the competition whose call the player accepted; 0 once the competition screen opens
    /// While true, calls to other competitions are declined, and invitations don't show.
    bool isInRace() const { return accepted != 0 || inRaceBegin; }
    bool inRaceBegin = false;                           // the player is leaving a battle for a competition
    void participateCompetition(int32_t id, int32_t r); // `r`: 1 accepts the call, 0 declines it
    void raceWaitState();                               // after accepting: opens the waiting screen
    void inBattleGoRace();                              // the same from a battle that runs on a server: leaves it first
    void cancelCompetition(const Ref<CCmp>& result);

    // --- Into a competition's battle, and back -------------------------------------------------------------------
    void waitRaceBattleInfo(const Ref<JnCtBI>& result);
    void goRaceView();
    void leaveRace();

private:
    void stopOtherBattles();
    void forgetElimination();

    // --- Messages of the battle's server -------------------------------------------------------------------------
    void beginGame(const Value& message);
    void begin(const LdBgnRe& begins);
    void setPlayer(const LdBgnReI& record);
    void left(const LdQBtl& message);
    void battleOver();
    void eliminate(const Ref<CompetitionEliminateBattle>& result);

    CallId _timeOutId = 0; // the timer that takes an eliminated player out of the battle
};

} // namespace qm
