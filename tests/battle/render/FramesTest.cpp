// The render side's passes: what they send, what they read, and how a battle ends.
#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIRecords.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "battle/render/model/QMRenderCamera.h"
#include "battle/render/model/QMRenderMonster.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "constants/GameStateConstants.h"
#include "tests/battle/render/PlayedBattle.h"
#include "zgamenet/logicServerData/Hit.h"

#include <numbers>

using namespace qm;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Frames : PlayedBattle {
    // Takes all waiting bundles out of the channel and returns their step numbers, so a second
    // call sees only what was sent since the first.
    std::vector<int32_t> sent() {
        std::vector<int32_t> syncs;
        while (const Ref<LogicCmdBundle> next = bundle()) syncs.push_back(next->sync);
        return syncs;
    }
};

// Queues a status record built from the arguments; the tests follow it with frame(), which carries
// it to the render side.
template <class Data, class... A>
void tell(A&&... fields) {
    QMStatusDataCollector::instance().addStatusData(make<Data>(std::forward<A>(fields)...));
}
// The same for the network records, which the render side turns into requests to the server.
template <class Data, class... A>
void ask(A&&... fields) {
    QMNetDataCollector::instance().addNetData(make<Data>(std::forward<A>(fields)...));
}

} // namespace

TEST_F(Frames, ANewBattlesWorkerGetsTheClientsState) {
    // Set before the battle is sent off, because the state goes out in the bundles sent ahead of
    // the battle's data.
    QMGameEngine::s().serverTime = 1'400'000'000'000;
    QMGameEngine::s().innerSID = "7";
    render().sendBattleInitToLogic(BattleInitData::INIT_ROBOT1, room, players, settings);
    std::vector<int32_t> types;
    Ref<PlatformData> edition;
    while (const Ref<LogicCmdBundle> next = bundle()) {
        // Looks only at the first command of each bundle: the five expected types come from five
        // bundles.
        types.push_back(next->ctrlCmds.at(0)->type);
        if (const auto data = next->ctrlCmds.at(0)->data.as<PlatformData>()) edition = data;
    }
    // The order matters: the battle's data comes last, so the worker already has the time,
    // configuration, render mode and platform when it arrives.
    EXPECT_THAT(types, ElementsAre(LogicCtrlCmd::TYPE_SERVER_TIME_DATA, LogicCtrlCmd::TYPE_GAMEBOX_CONFIG_DATA,
                                   LogicCtrlCmd::TYPE_RENDER_MODE_DATA, LogicCtrlCmd::TYPE_PLATFORM_DATA,
                                   LogicCtrlCmd::TYPE_BATTLEINIT_DATA));
    EXPECT_EQ(edition->innerSID, "7");
}

TEST_F(Frames, TheLogicWorkerIsTwoStepsAheadAtMost) {
    begin();
    // No frame comes back during these six passes, so sending stops after three steps.
    pass(6);
    EXPECT_THAT(sent(), ElementsAre(0, 1, 2));
    render().addOneKeyEvent("87", true); // waits for the next step
    // Step n goes out only once frame n - 2 has been read, so step 3 needs frame 1 and not just
    // frame 0. Further down, frames 2 and 3 release steps 4 and 5 in the same way.
    frame(0);
    frame(1);
    pass(2);
    EXPECT_THAT(sent(), IsEmpty()) << "the second frame was read behind the decision";
    pass();
    const Ref<LogicCmdBundle> next = bundle();
    ASSERT_TRUE(next);
    EXPECT_EQ(next->sync, 3);
    // One key event takes two entries in the list. Finding them here shows that input from passes
    // that sent nothing is kept for the next step.
    EXPECT_EQ(next->userCmd->keyList->length(), 2);
    // The step waited for several passes, yet the time it reports stays limited.
    EXPECT_LE(next->deltaTime, 1.4);
    frame(2);
    frame(3);
    pass(4);
    EXPECT_THAT(sent(), ElementsAre(4, 5));
}

TEST_F(Frames, AFrameBringsTheCopiesUpToDate) {
    begin();
    pass();
    auto status = make<PlayerStatusArrayData>();
    // Nobody in this battle has the id 7. It gets 90 hp like a living player, so the count of one
    // living net player below shows that its status creates no player.
    for (const int32_t bid : {QMGameEngine::s().chaPlayer->bID, OTHER, 7}) {
        auto player = make<PlayerStatusData>();
        player->bid = bid;
        player->hp = bid == OTHER ? 40 : 90;
        player->playerRecount = make<PlayerRecordData>();
        player->playerRecount->totalKillCnt = 3;
        status->players.push(player);
    }
    QMStatusDataCollector::instance().addStatusData(status);
    tell<ModeStatusData>("5", List<std::string>{"6", "8"});
    // Three rows of four values, each giving one coordinate in the camera's space: right is y,
    // down is -z and depth is x - 10.
    FrameForm::Transform turned{0, 1, 0, 0, 0, 0, -1, 0, 1, 0, 0, -10}; // looks along x from (10, 0, 0)
    tell<CameraStatusData>(2, 10, 0, 0, OTHER, turned, 600, 800, std::numbers::pi / 2);
    auto monsters = make<MonsterStatusArrayData>();
    monsters->monsters = {make<MonsterStatusData>(1, 1, 2, 3), make<MonsterStatusData>(2)};
    QMStatusDataCollector::instance().addStatusData(monsters);
    frame(0);
    pass();

    EXPECT_EQ(info().localPlayer->hp, 90);
    EXPECT_EQ(info().getNetPlayerByBid(OTHER)->hp, 40);
    EXPECT_EQ(info().getNetPlayerByBid(OTHER)->playerRecount->totalKillCnt, 3);
    EXPECT_EQ(info().getAliveNetPlayersNum(), 1);
    EXPECT_EQ(info().curAceBId, "5");
    EXPECT_THAT(info().curGrayAceBIds, ElementsAre("6", "8"));
    EXPECT_EQ(info().camera->hoverTagetBId, OTHER);
    // In the camera's space the point is (20, 50, 100). The size is 600 by 800, so the centre is
    // (300, 400) and half the diagonal is 500, which is also the focal length, as the angle of 90
    // degrees has a half-angle tangent of 1. That gives 300 + 500 * 20 / 100 = 400 and 400 + 500 *
    // 50 / 100 = 650; z keeps the depth.
    const Vector3 seen = info().camera->projectGlobal({110, 20, -50}); // 100 ahead, to the left and below
    EXPECT_NEAR(seen.x, 300 + 500 * 0.2, 1e-3);
    EXPECT_NEAR(seen.y, 400 + 500 * 0.5, 1e-3);
    EXPECT_NEAR(seen.z, 100, 1e-3);
    EXPECT_EQ(info().monsters.size(), 2);

    // The array is the full list of monsters, not a set of changes: monster 1 is missing from it
    // and must vanish.
    monsters->monsters = {make<MonsterStatusData>(2)};
    QMStatusDataCollector::instance().addStatusData(monsters);
    frame(1);
    pass();
    EXPECT_EQ(info().monsters.size(), 1);
    EXPECT_EQ(info().monsters.at(2)->bID, 2);
}

TEST_F(Frames, RequestsOfAFrameReachTheServerInOrder) {
    begin();
    pass();
    // Called to drop the requests that beginning the battle caused, since the list below is
    // compared exactly.
    asked();
    ask<TrainStartData>();
    ask<TrainEndData>(2);
    ask<BulletHitData>(make<ByteArray>("\1hit"));
    ask<PvePickUpBoxData>(300);
    ask<HeadShotedData>();
    // A plain record whose type was not set must bring no request: eight records are queued, but
    // only seven names are expected.
    ask<NetData>();
    // This request has no class of its own here, so the type is set by hand on the base record.
    auto crazy = make<NetData>();
    crazy->type = NetData::TYPE_EVILCRAZY;
    QMNetDataCollector::instance().addNetData(crazy);
    ask<UseSkillData>(70000);
    frame(0);
    pass();
    EXPECT_THAT(asked(), ElementsAre("NewerTrainStart", "NewerTrainEnd", "PlayerProposeBulletHit", "PickUpProp",
                                     "HeadShoted", "EvilCrazy", "UseSkill"));
    // Holds the payload of the latest request, here UseSkill, which is why that record is queued
    // last.
    ASSERT_TRUE(request.bytes());
    request.bytes()->setPosition(0);
    EXPECT_EQ(BattleSkill::decode(*request.bytes())->id, 70000);
}

TEST_F(Frames, TheSidesOfAllPlayersAreSwapped) {
    begin();
    pass();
    // The record has no fields, so the new teams can only come from what the render side already
    // knows of its players.
    QMUIDataCollector::instance().addUIData(make<SwapSideData>());
    frame(0);
    pass();
    EXPECT_EQ(info().localPlayer->playerBattleVo->team, 2);
    EXPECT_EQ(info().getNetPlayerByBid(OTHER)->playerBattleVo->team, 1);
}

TEST_F(Frames, TheLastFrameEndsTheBattle) {
    begin();
    pass();
    EXPECT_EQ(info().battleType, QMBattleInfoManager::BATTLE_ADVERSARIAL);
    // This record alone does not end the battle; only the BattleQuitData in the next frame does.
    tell<BattleQuitWithoutWinLooseData>();
    frame(0);
    pass();
    EXPECT_TRUE(render().inBattle);
    EXPECT_FALSE(render().inBattleWithoutWinLoose);
    tell<BattleQuitData>();
    frame(1);
    pass();
    EXPECT_FALSE(render().inBattle);
    EXPECT_EQ(info().battleType, QMBattleInfoManager::BATTLE_UNKNOWN);
    EXPECT_FALSE(info().localPlayer);
    EXPECT_EQ(stage->frameRate, 30);
    pass(2); // nobody listens any more
}

TEST_F(Frames, AnErrorLeavesTheBattleOnce) {
    begin();
    pass();
    asked();
    BattleByRoomCommand::instance().receivedBState = true;
    auto error = make<ThrowErrorData>();
    error->errorInfo = "HandleUserCmd.broken";
    // The same error data is sent first as a log entry, which must leave the battle running, and
    // then as a thrown error, which ends it.
    command(RenderCtrlCmd::TYPE_LOG_ERROR_DATA, error);
    pass();
    EXPECT_TRUE(render().inBattle);
    command(RenderCtrlCmd::TYPE_THROW_ERROR_DATA, error);
    // The second error meets a battle that has already been left. An exact list with one
    // QuitLadderBattle shows that the server is not asked twice.
    command(RenderCtrlCmd::TYPE_THROW_ERROR_DATA, error);
    pass(2);
    EXPECT_FALSE(render().inBattle);
    EXPECT_THAT(asked(), ElementsAre("QuitLadderBattle"));
}

TEST_F(Frames, ABattleWithoutServerIsNotLeftThroughIt) {
    begin(BattleInitData::INIT_TRAIN);
    EXPECT_EQ(info().battleType, QMBattleInfoManager::BATTLE_TRAIN);
    // Drops the notifications from the beginning, so that DISPOSE_SET_VIEW below can only come
    // from leaving.
    told();
    command(RenderCtrlCmd::TYPE_THROW_ERROR_DATA, make<ThrowErrorData>());
    pass();
    EXPECT_THAT(told(), Contains("DISPOSE_SET_VIEW"));
    EXPECT_THAT(asked(), testing::Not(testing::AnyOf(Contains("QuitLadderBattle"), Contains("BattleBeginState"))));
}

TEST_F(Frames, TheLogicWorkerTellsOfTheWeaponsAndOfABattleThatIsOver) {
    begin();
    // This payload is a plain record read by its keys, not an object of a message class.
    command(RenderCtrlCmd::TYPE_WEAPON_CHANGE_DATA,
            Value::record({{"preweapon", 1}, {"curweapon", 2}, {"nextweapon", 3}}));
    command(RenderCtrlCmd::TYPE_PLAYER_SQUAT_DATA, true);
    pass();
    EXPECT_EQ(std::tuple(render().preWeapon, render().curWeapon, render().nextWeapon), std::tuple(1, 2, 3));
    EXPECT_TRUE(render().isSquat);
    // These three are handled in one pass. The first clears isSquat, the second ends the battle,
    // and the third must then be ignored although it was already waiting; otherwise isSquat would
    // be true at the end.
    command(RenderCtrlCmd::TYPE_PLAYER_SQUAT_DATA, false);
    command(RenderCtrlCmd::TYPE_EXISTS_WHEN_LOADING);
    command(RenderCtrlCmd::TYPE_PLAYER_SQUAT_DATA, true); // nobody is left to hear it
    pass();
    EXPECT_FALSE(render().isSquat);
    EXPECT_FALSE(render().inBattle);
}

/// The server lets him out instead of beginning it.
TEST_F(Frames, ABattleThatEndedBeforeItBeganHereIsLeftAtOnce) {
    // The room and the player are filled by hand because begin() is not used: the battle must
    // still be loading when it is disposed of.
    room->mode = make<RoomSetVO>();
    players.push("1", make<PlayerBattleVO>());
    players.getValue("1")->player = QMGameEngine::s().chaPlayer;
    render().sendBattleInitToLogic(BattleInitData::INIT_BATTLE, room, players, settings);
    command(RenderCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA);
    clock.advance(1);
    EXPECT_THAT(asked(), Contains("BattleBeginState"));
    told();
    BattleByRoomCommand::instance().disposeBattle();
    EXPECT_THAT(told(), Contains("DISPOSE_BATTLE_LOADING"));
    EXPECT_FALSE(render().view());
    EXPECT_EQ(QMGameEngine::s().gameState, GameStateConstants::ModuleState);

    // The same battle is sent again, this time without the begin command. If the first one's wait
    // were still running, it would ask for BattleBeginState during these 20,000.
    render().sendBattleInitToLogic(BattleInitData::INIT_BATTLE, room, players, settings);
    clock.advance(20'000);
    EXPECT_THAT(asked(), testing::Not(Contains("BattleBeginState"))) << "the next one has its own patience";
}

TEST_F(Frames, ABattleThatWasSoonOverLeavesTheNextOneItsPatience) {
    begin();
    command(RenderCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA);
    pass();
    ASSERT_THAT(asked(), Contains("BattleBeginState"));
    // Ends the battle while the wait started by the begin command may still be pending.
    render().battleQuit();
    // Workers started from here on do nothing, so startGame below runs no logic that could answer.
    Worker::setStart([] {});
    BattleByRoomCommand::instance().startGame(room, players, settings);
    clock.advance(20'000);
    // A wait left over from the first battle would have run out by now and marked this one as
    // failed.
    EXPECT_FALSE(BattleByRoomCommand::instance().isLoadingError);
}

TEST_F(Frames, PlayersComeAndGo) {
    begin();
    auto third = make<PlayerBattleVO>();
    third->player = make<PlayerVO>();
    third->player->bID = 3;
    third->player->address = "elsewhere";
    render().sendAddPlayerToLogic(third);
    // With false the render side keeps its copy of the player; the default in the second call
    // drops it as well.
    render().sendRemovePlayerToLogic(OTHER, false);
    EXPECT_TRUE(info().getNetPlayerByBid(OTHER));
    render().sendRemovePlayerToLogic(OTHER);
    EXPECT_FALSE(info().getNetPlayerByBid(OTHER));
    EXPECT_EQ(info().getNetPlayerByBid(3)->playerBattleVo, third);
    pass();
    std::vector<int32_t> types;
    for (const Ref<LogicCtrlCmd>& cmd : bundle()->ctrlCmds.items()) types.push_back(cmd->type);
    // Both removals send a 23, also the one that kept the copy here, so the logic worker hears of
    // each. All commands since the start share one bundle.
    EXPECT_THAT(types, ElementsAre(28, 22, 23, 23));
}
