// A battle against robots from its first command to its last frame, as the render side leads it.
#include "battle/logic/QMBattle.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/protocol/BattleInit.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/ToolConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/scene/Node3D.h"
#include "tests/battle/SampleContent.h"
#include "tests/battle/logic/LogicWorker.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

Ref<PlayerBattleVO> participant(int32_t bid, int32_t team) {
    auto player = make<PlayerVO>();
    player->bID = bid;
    player->address = "peer" + toText(bid);
    player->account = "account" + toText(bid);
    player->name = "player" + toText(bid);
    player->rid = 2501, player->bcrid = 3001;
    auto entry = make<PlayerBattleVO>();
    entry->player = player;
    entry->team = team;
    entry->status = PlayerBattleVO::INBATTLE;
    auto package = make<PackageVO>();
    package->packageIndex = 1;
    for (int32_t weapon : {305, 1, 901, 801}) package->valueOfServer(PropConfig::instance().getWeapon(weapon));
    entry->packages.push("1", package);
    return entry;
}

struct RobotRoad : testing::Test {
    RobotRoad() {
        content.addFighters();
        BattleInit init;
        init.initType = BattleInitData::INIT_ROBOT2;
        init.room = make<RoomVO>();
        init.room->mode = make<RoomSetVO>();
        init.room->mode->map = content.addMap("gongdi");
        init.room->mode->winRule = LanManager::instance().getText("rule_kill");
        init.room->mode->winTarget = 50;
        init.room->mode->totalTime = 600;
        for (int32_t bid = 1; bid <= 4; ++bid) init.players.push(toText(bid), participant(bid, 1 + bid % 2));
        init.userToolData = settings();

        auto host = make<HostIDData>();
        host->bID = 1;
        host->p2pID = "peer1";
        worker.send(LogicCtrlCmd::TYPE_HOSTID_DATA, host);
        auto time = make<ServerTimeData>();
        time->serverTime = 1'400'000'000'000;
        time->lrtlTime = static_cast<int32_t>(Clock::runtimeMs());
        worker.send(LogicCtrlCmd::TYPE_SERVER_TIME_DATA, time);
        auto data = make<BattleInitData>();
        data->initData = init.encode();
        worker.send(LogicCtrlCmd::TYPE_BATTLEINIT_DATA, data);
    }

    static Ref<UserCmd> input(std::initializer_list<uint8_t> look, std::initializer_list<uint8_t> keys) {
        auto cmd = make<UserCmd>();
        if (look.size()) cmd->mouseMoveList = make<ByteArray>(std::vector<uint8_t>(look));
        if (keys.size()) cmd->keyList = make<ByteArray>(std::vector<uint8_t>(keys));
        return cmd;
    }
    static Ref<ToolConfig> settings() {
        auto config = make<ToolConfig>();
        config->forward = make<KeyCode>("87", "W");
        config->shot = make<KeyCode>("ml", "");
        config->efMusicVol = 50;
        config->mouseMoveSpeed = 50;
        return config;
    }

    LogicWorker worker;
    SampleContent content;
};

} // namespace

TEST_F(RobotRoad, RunsFromTheReadySignToItsLastFrame) {
    EXPECT_THAT(worker.said(), Contains("1"));
    LogicWorker::Frame frame = worker.step();
    EXPECT_TRUE(frame.find<JoinBcChnData>());
    EXPECT_TRUE(frame.find<SetGuideData>());
    for (int i = 1; i < 200; ++i) {
        frame = worker.step();
        ASSERT_EQ(frame.sync, i) << testing::PrintToString(worker.said());
        EXPECT_GT(frame.units, 0);
    }

    worker.said();
    worker.send(LogicCtrlCmd::TYPE_BATTLEQUIT_DATA);
    frame = worker.step();
    EXPECT_FALSE(frame.picture);
    EXPECT_TRUE(frame.find<BattleQuitData>());
    EXPECT_THAT(worker.said(), ElementsAre("18", "5", "10"));
    EXPECT_EQ(worker.step().sync, -1) << "the battle is gone";
}

TEST_F(RobotRoad, ThePlayerLooksWalksAndShoots) {
    const Ref<QMBattleLocalPlayer> player = QMBattle::getInstance()->playerController->localPlayer;
    for (int i = 0; i < 100 && player->character()->hp <= 0; ++i) worker.step();
    ASSERT_GT(player->character()->hp, 0);
    for (int i = 0; i < 40; ++i) worker.step(); // to the ground
    const QMBattleCharacter& character = *player->character();
    const double yaw = character.rotateZ;
    const Vector3 place = character.model->transform().place();

    worker.step(input({100, 0, 0, 0}, {}));
    for (int i = 0; i < 20; ++i) worker.step();
    EXPECT_NEAR(character.rotateZ, yaw - 100 * 50 / 750.0, 1e-3);

    worker.step(input({}, {87, 1}));
    for (int i = 0; i < 20; ++i) worker.step();
    worker.step(input({}, {87, 0}));
    EXPECT_GT((character.model->transform().place() - place).length(), 50);

    int bullets = 100;
    worker.step(input({}, {1, 1}));
    for (int i = 0; i < 20; ++i)
        if (const auto shown = worker.step().find<UpdateBulletsData>()) bullets = shown->bullet;
    worker.step(input({}, {1, 0}));
    EXPECT_LT(bullets, 30);
}
