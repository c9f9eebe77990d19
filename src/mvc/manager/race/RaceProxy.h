#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct CCmp;
struct JnCtBI;

/// Competitions. There are none yet.
class RaceProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "RaceProxy";
    RaceProxy() : BaseProxy(NAME) {}

    bool inRaceBegin = false; // a battle is left for that of a competition
    void waitRaceBattleInfo(const Ref<JnCtBI>&) {}
    void cancelCompetition(const Ref<CCmp>&) {}
    void leaveRace() {}
    void goRaceView() {}
};

} // namespace qm
