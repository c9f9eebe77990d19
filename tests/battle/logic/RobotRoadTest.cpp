// A battle against robots from its first command to its last frame, as the render side leads it.
#include "battle/protocol/frame/UIRecords.h"
#include "platform/scene/Node3D.h"
#include "platform/services/Random.h"
#include "tests/battle/logic/BattleRoad.h"

#include <set>

using namespace qm;
using testing::Contains;
using testing::ElementsAre;

namespace {

struct RobotRoad : BattleRoad {
    // Set in the constructor, since the tests call `begin` themselves and may still change the
    // players before it.
    RobotRoad() { init.initType = BattleInitData::INIT_ROBOT2; }
};

} // namespace

TEST_F(RobotRoad, RunsFromTheReadySignToItsLastFrame) {
    begin();
    EXPECT_THAT(worker.said(), Contains("1"));
    LogicWorker::Frame frame = worker.step();
    EXPECT_TRUE(frame.find<JoinBcChnData>());
    EXPECT_TRUE(frame.find<SetGuideData>());
    for (int i = 1; i < 200; ++i) {
        // The step above had number 0, so `i` and the frame's number run side by side. A step that
        // brings no frame has -1 and ends the test with the commands heard so far.
        frame = worker.step();
        ASSERT_EQ(frame.sync, i) << testing::PrintToString(worker.said());
        EXPECT_GT(frame.units, 0);
    }

    // Throws away what was heard during the battle, because the commands of the quit are compared
    // as an exact list below.
    worker.said();
    worker.send(LogicCtrlCmd::TYPE_BATTLEQUIT_DATA);
    frame = worker.step();
    EXPECT_FALSE(frame.picture);
    EXPECT_TRUE(frame.find<BattleQuitData>());
    EXPECT_THAT(worker.said(), ElementsAre("18", "5", "10"));
    EXPECT_EQ(worker.step().sync, -1) << "the battle is gone";
}

TEST_F(RobotRoad, ThePlayerLooksWalksAndShoots) {
    for (const char* enemy : {"2", "4"}) init.players.remove(enemy);
    begin();
    // Birth takes some steps here, so it waits for the first positive hp, at most 100 steps.
    for (int i = 0; i < 100 && character().hp <= 0; ++i) worker.step();
    ASSERT_GT(character().hp, 0);
    run(40); // to the ground
    const double yaw = character().rotateZ;
    const Vector3 place = character().model->transform().place();

    look(100, 0);
    run(20);
    // A look of 100 turns the view by 10 degrees, downwards in value.
    EXPECT_NEAR(character().rotateZ, yaw - 10, 1e-3);

    press(87);
    run(20);
    press(87, false);
    EXPECT_GT((character().model->transform().place() - place).length(), 50);

    // Starts above the limit of 30, so the check at the end also fails if no record of the bullets
    // ever came.
    int bullets = 100;
    press(1);
    for (int i = 0; i < 20; ++i)
        if (const auto shown = worker.step().find<UpdateBulletsData>()) bullets = shown->bullet;
    press(1, false);
    EXPECT_LT(bullets, 30);
}

TEST_F(RobotRoad, RobotsLeaveTheirBasesAndFight) {
    init.players = {};
    // Numbers 1 to 6 are on side 1, 7 to 12 on side 2.
    for (int32_t bid = 1; bid <= 12; ++bid) init.players.push(toText(bid), sampleParticipant(bid, bid <= 6 ? 1 : 2));
    // A fixed seed makes the fight run the same way each time.
    Random::seed(1);
    begin();
    std::set<std::string> out, dead;
    // At most 2400 steps of 50 ms, which is 120 seconds of battle, but it stops once three players
    // have been out and one has died.
    for (int i = 0; i < 120 * 20 && (out.size() < 3 || dead.empty()); ++i) {
        worker.step();
        for (const auto& [xid, player] : battle().playerController->netPlayers) {
            // An x between -900 and 900 counts as outside the bases. The sets keep each player
            // once, however long he stays there.
            if (std::abs(player->character()->model->x) < 900) out.insert(xid);
            if (player->character()->hp <= 0) dead.insert(xid);
        }
    }
    EXPECT_GE(out.size(), 3u);
    EXPECT_GE(dead.size(), 1u);
}
