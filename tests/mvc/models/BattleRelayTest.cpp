/*
 * Shows which objects relayToLogic accepts, LoginRe and a bare ByteArray being refused, and that
 * an encoded BattleBeginState sets the game's server clock while ChangeSide leaves it at 0.
 */
#include "mvc/models/battle/BattleRelay.h"

#include "battle/protocol/QMThreadProxy.h"
#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/CompressUtil.h"
#include "zgamenet/logicServerData/Login.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

TEST(BattleRelay, TakesWhatHasAByteFormAndSetsTheClockByTheBeginning) {
    StepClock clock;
    QMThreadProxy::instance().startRenderThread();
    EXPECT_FALSE(relayToLogic(make<LoginRe>()));
    EXPECT_FALSE(relayToLogic(make<ByteArray>()));
    EXPECT_TRUE(relayToLogic(make<ChangeSide>()));
    EXPECT_EQ(QMGameEngine::getServerTime(), 0);

    Ref<BattleBeginState> state = make<BattleBeginState>();
    state->cST = 1.7e12;
    EXPECT_TRUE(relayToLogic(CompressUtil::encode(state)));
    // The clock goes on from cST, so a tolerance of 10 is left for time passed meanwhile.
    EXPECT_NEAR(QMGameEngine::getServerTime(), 1.7e12, 10);
}

} // namespace
} // namespace qm
