#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct CCmp;
struct CmpDts;
struct GPCIRe;
struct JnCtBI;
struct RegCmpRe;

/// Competitions: registration, the call to one that begins, its battles, and the prizes. There are none yet.
class RaceProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "RaceProxy";
    RaceProxy() : BaseProxy(NAME) {}

    // --- the list, the player's own record, prizes
    struct Statics {
        Ref<GPCIRe> self; // none until it has come
    };
    static Statics& s();
    Ref<CmpDts> cmpdts; // likewise
    void goRace();
    void getRaceState();
    void
    getSelfInfo(const Function<void(const Ref<GPCIRe>&)>& callback = {}); // never called: "RACE_RECEIVE_MYSELF_INFO"
    void registCompetition(int32_t id, const Function<void(const Ref<RegCmpRe>&)>& callback = {});
    void exReward(int32_t id, const Function<void()>& callBack = {}); // never called

    // --- the call to a competition that begins
    bool isInRace = false;                              // the player has accepted one
    bool inRaceBegin = false;                           // a battle is left for it
    void participateCompetition(int32_t id, int32_t r); // 1 yes, 0 no
    void raceWaitState();                               // accepted in the lobby
    void inBattleGoRace();                              // ... in another battle
    void cancelCompetition(const Ref<CCmp>& result);

    // --- its battle, and back
    void waitRaceBattleInfo(const Ref<JnCtBI>& result);
    void goRaceView();
    void leaveRace();
};

} // namespace qm
