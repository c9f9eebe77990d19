#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/room/RoomProxy.h"
#include "tests/startup/battles/BattleClient.h"
#include "zgamenet/ZNetManager.h"

namespace qm {
namespace {

/// From the list of stages into one, and back with its medal.
struct ChallengeRoad : BattleClient {
    ChallengeRoad() : BattleClient("mobile") {}
};

TEST_F(ChallengeRoad, LeadsIntoAStageAndOpensTheNextOne) {
    begin();
    logIn();
    driver.wait("freeModel", 60'000);
    sendNotification(Names::SHOW_CHALLENGE_VIEW);
    driver.wait("stage1.btnEnter");
    EXPECT_THROW(driver.click("stage2.btnEnter"), UiError) << "the first one comes first";
    driver.pause(300);
    driver.click("stage1.btnEnter");
    awaitBirth();
    shot("stage");

    const double gold = QMGameEngine::s().chaPlayer->gold;
    ZNetManager::instance().notifyServer("ChallengeEnd"); // as when all enemies are dead
    driver.wait("btnCancel", 60'000);
    driver.pause(6000); // the new record stands over it for a while
    shot("stage-result");
    EXPECT_GT(QMGameEngine::s().chaPlayer->gold, gold);
    EXPECT_FALSE(roomProxy()->room);
    driver.click("btnCancel");
    driver.wait("stage2.btnEnter");
    shot("stages");
}

} // namespace
} // namespace qm
