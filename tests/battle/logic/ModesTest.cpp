// The modes of rooms play: players are born, walk, shoot, change weapons, hit each other and die, without a failure.
#include "hub/QMGameEngine.h"
#include "platform/scene/Node3D.h"
#include "tests/battle/logic/BattleRoad.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"

using namespace qm;
using testing::IsEmpty;

namespace {

// The parameter is the mode's id. The helpers stand in for the relay, which sends movements, and
// for the server, which sends hits.
struct EveryMode : BattleRoad, testing::WithParamInterface<int32_t> {
    /// Another player's movement, as it comes from the relay.
    LogicWorker::Frame move(int32_t bid, int32_t x) {
        auto unit = make<StatusUnit>();
        unit->setExecutorStatus(StatusUnit::CHAPOSX, x);
        // Stamped with the time since the battle began, so that successive movements carry rising
        // times as the steps go on.
        unit->deltaTime = toInt32(QMGameEngine::getServerTime() - battle().beginTime);
        auto net = make<NetCmd>();
        net->suList = List<Ref<ByteArray>>::of({unit->toSendableSU(bid)});
        return worker.step({}, net);
    }
    static Ref<BulletHit> hit(int32_t shooter, int32_t target, int32_t hp) {
        auto one = make<HitOne>();
        one->id = target;
        one->hiT = "cha", one->hiW = "body", one->wID = "305";
        // `hp` is what the target has left, and it alone picks `s`: 60 gives 1, 0 gives 2. The
        // damage stays 40 in either case.
        one->dmgHp = 40, one->hp = hp, one->s = hp > 0 ? 1 : 2;
        auto message = make<BulletHit>();
        message->fID = shooter;
        message->hPR = List<Ref<HitOne>>::of({one});
        return message;
    }
};

} // namespace

TEST_P(EveryMode, PlaysAWholeBattleWithoutErrors) {
    // The mode has to be in the room's data before the battle begins.
    init.room->mode->modeId = GetParam();
    if (GetParam() == QMBattle::BATTLE_SURVIVAL) content.addMonsters();
    beginOnServer();
    EXPECT_THAT(worker.errors(), IsEmpty());
    receive(reborn(1), reborn(2), reborn(3), reborn(4));
    // Among them are 87 to walk, 1 to shoot, 50 for the secondary weapon and 81 for the last one.
    for (uint8_t key : {87, 32, 1, 50, 1, 81, 1}) {
        press(key);
        // The key stays down for eight movements of player 2, from x = 100 to 240, who then starts
        // at 100 again with the next key.
        for (int i = 0; i < 8; ++i) move(2, 100 + 20 * i);
        press(key, false);
    }
    // Each of the two hits the other twice: the first pair leaves both with 60, the second with 0.
    receive(hit(1, 2, 60), hit(2, 1, 60), hit(1, 2, 0), hit(2, 1, 0));
    EXPECT_LE(character().hp, 0);
    run(40);
    receive(reborn(1), reborn(2));
    run(10);
    // Checked before quitting as well as after, so that a failure can be told apart from one in
    // the shutdown.
    EXPECT_THAT(worker.errors(), IsEmpty());
    worker.send(LogicCtrlCmd::TYPE_BATTLEQUIT_DATA);
    EXPECT_TRUE(worker.step().find<BattleQuitData>());
    EXPECT_THAT(worker.errors(), IsEmpty());
}
// The others only differ in their weapons.
INSTANTIATE_TEST_SUITE_P(Modes, EveryMode,
                         testing::Values(QMBattle::BATTLE_ADVERSARIAL, QMBattle::BATTLE_MELEE, QMBattle::BATTLE_BOMB,
                                         QMBattle::BATTLE_GRENADE, QMBattle::BATTLE_GEREN, QMBattle::BATTLE_SURVIVAL,
                                         QMBattle::BATTLE_EVIL, QMBattle::BATTLE_BIANYI));
