/*
 * Gives access to the competition statics and defines the competition calls with empty bodies, so
 * they change nothing and run no callback.
 */
#include "mvc/manager/race/RaceProxy.h"

#include "platform/core/PerWorker.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

// Returned by reference: a write to self through it changes the stored record.
RaceProxy::Statics& RaceProxy::s() { return perWorker<Statics>(); }

void RaceProxy::goRace() {}
void RaceProxy::getRaceState() {}
void RaceProxy::getSelfInfo(const Function<void(const Ref<GPCIRe>&)>&) {}
void RaceProxy::registCompetition(int32_t, const Function<void(const Ref<RegCmpRe>&)>&) {}
void RaceProxy::exReward(int32_t, const Function<void()>&) {}
void RaceProxy::participateCompetition(int32_t, int32_t) {}
void RaceProxy::raceWaitState() {}
void RaceProxy::inBattleGoRace() {}
void RaceProxy::cancelCompetition(const Ref<CCmp>&) {}
void RaceProxy::waitRaceBattleInfo(const Ref<JnCtBI>&) {}
void RaceProxy::goRaceView() {}
void RaceProxy::leaveRace() {}

} // namespace qm
