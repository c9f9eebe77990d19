// Battles whose server is gone: nobody is left waiting.
#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "tests/battle/render/PlayedBattle.h"

using namespace qm;
using testing::Contains;
using testing::Not;

namespace {

// A battle played against a server in the same process, which can be made to vanish by cutting
// links.
struct LostServer : PlayedBattle {
    static constexpr const char* QUESTION = "SHOW_CONFIRM_POPUP ConfirmBody";
    void drop() {
        // Cuts the player's own link at each relay that has one and leaves those of others alone.
        for (const auto& [port, relay] : server->world.relays)
            if (const Ref<RelayLink> link = relay->linkOf(ZNetManager::instance().selfBroadcastID())) link->drop();
    }
};

} // namespace

TEST_F(LostServer, ARunningBattleIsLeftAndThePlayerIsTold) {
    begin();
    pass(3);
    ASSERT_TRUE(render().inBattle);
    // Takes away what was said so far, so the question found below can only stem from the loss.
    told();
    drop();
    pass(3);
    EXPECT_FALSE(render().inBattle);
    EXPECT_THAT(told(), Contains(QUESTION));
    pass(3);
    EXPECT_THAT(told(), Not(Contains(QUESTION))) << "once";
}

TEST_F(LostServer, AChallengeStageIsLeftToo) {
    begin(BattleInitData::INIT_CHALLENGE);
    drop();
    pass(3);
    EXPECT_FALSE(render().inBattle);
    EXPECT_THAT(told(), Contains(QUESTION));
}

TEST_F(LostServer, BattlesAgainstRobotsContinue) {
    // The same loss as above, but robots need no server, so the battle must stay.
    begin(BattleInitData::INIT_ROBOT1);
    drop();
    pass(3);
    EXPECT_TRUE(render().inBattle);
}

TEST_F(LostServer, PlayersAreAskedToLeaveABattleThatNeverStarts) {
    QMGameEngine::s().chaPlayer->tutorialStep = 17;
    room->mode = make<RoomSetVO>();
    render().sendBattleInitToLogic(BattleInitData::INIT_BATTLE, room, players, settings);
    command(RenderCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA);
    EXPECT_THAT(asked(), Contains("BattleBeginState"));
    told();
    // At 14 seconds it is too early for the question. Another second brings a repeated request
    // instead, and only when that has gone unanswered for a little over 10 seconds is the player
    // asked.
    clock.advance(14'000);
    pass(3);
    EXPECT_THAT(told(), Not(Contains(QUESTION)));
    clock.advance(1'000);
    EXPECT_THAT(asked(), Contains("BattleBeginState")) << "it may be late only";
    clock.advance(10'001);
    pass(3);
    EXPECT_THAT(told(), Contains(QUESTION));
}
