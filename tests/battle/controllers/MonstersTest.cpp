// The monsters of a survival battle follow the server's units.
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"
#include "battle/logic/model/player/QMBattleMonster.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/zgame/executor/io/MStatusArray.h"

#include <gmock/gmock.h>

using namespace qm;

namespace {

// Builds a status unit for monster 50, the id that the fixture puts into the battle. `time` fills
// beginTime and deltaTime alike.
Ref<MStatusUnit> unit(int32_t time, int32_t state, int32_t speed, std::vector<Vector3> way) {
    auto made = make<MStatusUnit>();
    made->bid = 50;
    made->beginTime = made->deltaTime = time;
    made->setExecutorStatus(MStatusUnit::STATE1, state);
    made->setExecutorStatus(MStatusUnit::SPEED, speed);
    made->positions = std::move(way);
    return made;
}

// Holds a battle with player 1 alive and monster 50 known to the controller. The static helpers go
// through SampleBattle::battle(), so they work only while `battle` exists.
struct Monsters : testing::Test {
    Monsters() : battle("shengcun") {
        // Comes before the monster state below, whose type is looked up as the first key of the
        // monster config.
        battle.content.addMonsters();
        battle.playOnServer();
        battle.bear(1, {1000, 1000, 0});
        auto state = make<PveMonsterState>();
        auto one = make<MonsterBattleState>();
        one->id = 50, one->type = toInt32(MonsterConfig::s().monsters.getKey(0)), one->hp = 80;
        state->mf = {one};
        controller().handlePveMonsterState(state);
    }
    static QMBattleMonsterController& controller() { return *SampleBattle::battle().monsterController; }
    static Ref<QMBattleMonster> monster() { return controller().getMonster(50); }
    static const Node3D& model() { return *monster()->character()->model; }

    SampleBattle battle;
    static constexpr int32_t WALK = QMBattleMonsterCharacter::STATE_WALK, STAND = QMBattleMonsterCharacter::STATE_STAND;
};

} // namespace

TEST_F(Monsters, WalkFromUnitToUnit) {
    ASSERT_TRUE(monster());
    EXPECT_EQ(monster()->hp(), 80);
    battle.step(2);
    EXPECT_FALSE(model().visible);

    // Two units are queued, with a gap from x 100 to x 200 that has to be walked too. A speed of
    // 200 in steps of 50 ms makes 10 units a step.
    monster()->setGameStateClosure(unit(0, WALK, 200, {{0, 0, 0}, {100, 0, 0}}));
    monster()->setGameStateClosure(unit(1000, WALK, 200, {{200, 0, 0}, {200, 300, 0}}));
    battle.step(3);
    EXPECT_TRUE(model().visible);
    double last = model().x;
    // 3 and 15 steps make at most 180 units, so he stays short of the corner at x 200 and still
    // faces +x afterwards.
    for (int i = 0; i < 15; ++i) { // 10 units a step, on into the next unit's way
        battle.step();
        EXPECT_NEAR(model().x - last, 10, 0.01);
        last = model().x;
    }
    EXPECT_NEAR(model().rotationZ, std::numbers::pi / 2, 0.01); // faces +x
    // The whole way is 200 + 300 = 500 units, or 50 steps; 18 are done, so 40 more reach its end.
    battle.step(40);
    EXPECT_EQ(model().position(), (Vector3{200, 300, 0})) << "the way's end";

    monster()->setGameStateClosure(unit(5000, STAND, 0, {}));
    battle.step(80);
    EXPECT_EQ(monster()->character()->state(), STAND);
}

TEST_F(Monsters, AreHarmedByTheThrowersBlast) {
    monster()->setGameStateClosure(unit(0, STAND, 0, {{0, 0, 0}}));
    battle.step(2);
    // Drops what was sent before, so that the one BulletHitData counted below comes from the
    // blast.
    battle.forget();
    SampleBattle::blow(model().position());
    const auto sent = battle.told<BulletHitData>();
    ASSERT_EQ(sent.size(), 1u) << "he stands too far away himself";
    // Decoding reads from the data's current position, so it goes back to the start first.
    sent[0]->data->setPosition(0);
    const Ref<HitOne> hit = BulletHit::decode(*sent[0]->data)->hPR.at(0);
    EXPECT_EQ(hit->hiT, "mon");
    EXPECT_EQ(hit->id, 50);
    EXPECT_GT(hit->dmgHp, 0);
}

TEST_F(Monsters, DieOfHitsAndWithTheWave) {
    auto hit = make<HitOne>();
    hit->id = 50, hit->hp = 0, hit->hiW = "head";
    hit->hiT = "mon";
    monster()->setGameStateClosure(unit(0, STAND, 0, {{0, 0, 0}}));
    battle.step(2);
    auto message = make<BulletHit>();
    message->fID = 1;
    message->hPR = {hit};
    SampleBattle::controller().handleBulletHit(message);
    EXPECT_EQ(SampleBattle::player(1)->playerRecount()->totalKillCnt, 1);
    EXPECT_EQ(battle.told<ShowKillIconData>().size(), 1u);
    // The dead monster stays for about 100 steps, 5 s: still there after 99, gone after 101.
    battle.step(99);
    EXPECT_TRUE(monster());
    battle.step(2);
    EXPECT_FALSE(monster());

    auto born = make<MonsterReborn>();
    auto one = make<Monster>();
    one->id = 51, one->type = toInt32(MonsterConfig::s().monsters.getKey(1)), one->hp = 10;
    born->ms = {one};
    controller().handleMonsterReborn(born);
    // Born by MonsterReborn, he is visible at once, whereas the one from the monster state stays
    // hidden until a status unit comes.
    EXPECT_TRUE(controller().getMonster(51)->character()->model->visible);
    controller().handlePveRoundOver(make<PveRoundOver>());
    EXPECT_TRUE(controller().Monsters.empty());
    // Lets a further status message go out, which must be sent even though it lists no monsters.
    battle.step(10);
    EXPECT_EQ(battle.told<MonsterStatusArrayData>().back()->monsters.size(), 0);
}
