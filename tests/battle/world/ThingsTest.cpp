// What lies, flies and acts in a battle's world.
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/buff/QMBattleShieldBuff.h"
#include "battle/logic/model/buff/QMBattleSpeedBuff.h"
#include "battle/logic/model/object/QMBattleMissile.h"
#include "battle/logic/model/object/QMBattlePersonalBox.h"
#include "battle/logic/model/player/QMBattleLocalNPCPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/util/QMCullingUtil.h"
#include "battle/logic/util/QMPathRecordUtil.h"
#include "platform/scene/effects/StaticSprite.h"
#include "platform/scene/Skin.h"
#include "tests/battle/SampleBattle.h"
#include "tests/battle/world/SampleMap.h"
#include "zgamenet/logicServerData/Hit.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

TEST(Sight, endsAtWallsAndAtTheViewsEdge) {
    // Called for the logic thread it starts, which takes the uploads; the world it returns is
    // dropped, as the battle has its own.
    emptyWorld();
    const Ref<QMBattle> battle = QMBattle::creatNewInstance();
    const Ref<Node3D> model = make<Node3D>("walls");
    // The wall covers x from -200 to 200 at y = 500. The line to {0, 1000} runs into it, while the
    // line to {700, 1000} crosses y = 500 at x = 350 and passes by.
    const Ref<Box3D> wall = make<Box3D>(400, 20, 600);
    wall->name = "wall";
    wall->setPosition({0, 500, 0});
    model->addChild(wall);
    battle->world->addMap(model, 5000, 3000);

    Node3D viewer("viewer"); // looks along +y
    viewer.setPosition({0, 0, 160});
    // inView concerns only the direction and seen only the wall. Targets slightly behind the
    // viewer can still be in view: {130, -40} is, {150, -40} and {0, -500} aren't.
    const struct {
        Vector3 target;
        bool inView, seen;
    } cases[] = {
        {{0, 300, 100}, true, true},   {{0, 1000, 100}, true, false},  {{700, 1000, 100}, true, true},
        {{0, -500, 100}, false, true}, {{30, -20, 100}, true, true},   {{-900, 300, 100}, false, true},
        {{130, -40, 100}, true, true}, {{150, -40, 100}, false, true},
    };
    QMCullingUtil& sight = QMCullingUtil::instance();
    for (const auto& c : cases) {
        EXPECT_EQ(sight.playerFrustrumTest(viewer, c.target, 107, 70), c.inView) << c.target.x << " " << c.target.y;
        EXPECT_EQ(sight.personCulling(viewer, c.target, 107, 70), !(c.inView && c.seen))
            << c.target.x << " " << c.target.y;
        // The two tests below answer only for walls, so they are asked only about targets within
        // the view.
        if (!c.inView) continue;
        EXPECT_EQ(sight.playerUpDiscover(viewer, c.target, 107, 70), c.seen) << c.target.x << " " << c.target.y;
        EXPECT_EQ(sight.weaponCulling(viewer, c.target, 70), !c.seen) << c.target.x << " " << c.target.y;
    }
    // The name changes after the map was added, so sight has to read it at each test and not once
    // on loading.
    wall->name = "wall_t"; // seen through
    EXPECT_FALSE(sight.personCulling(viewer, {0, 1000, 100}, 107, 70));
    // Empties the shared instance, so that later tests don't find this battle.
    QMBattle::s()._instance = {};
}

struct Things : testing::Test {
    SampleBattle battle;
    void SetUp() override {
        battle.join(2);
        battle.playOnServer();
        battle.bear(1, {0, -1500, 10});
        battle.bear(2, {0, -1000, 10});
        battle.step();
        // Drops what the births have told, so that the tests can count messages from zero.
        battle.forget();
    }
    const Ref<QMBattleLocalPlayer>& local() { return battle.controller().localPlayer; }
};

TEST_F(Things, aMissileFallsAndExplodesNearSomebody) {
    const Ref<QMBattleMissile> missile = battle.battle().weaponController->popMissile(0);
    missile->belongTo = local()->character();
    missile->damage = 80;
    missile->active({0, -1000, 1000}, {160, 0, 0}, 3000);
    // One whole update carries it 240 ahead and 3.75 down. The 58 small ones that follow keep it
    // high above everybody, so nothing may explode.
    missile->update(1);
    EXPECT_NEAR((missile->model->position() - Vector3{240, -1000, 996.25}).length(), 0, 1e-9);
    for (int i = 0; i < 58; ++i) missile->update(0.1);
    EXPECT_TRUE(battle.told<BulletHitData>().empty());

    // The same missile is used again: active has to reset its place, course and state each time.
    missile->active({-150, -1000, 100}, {-1, 0, 0}, 3000);
    missile->update(1);
    EXPECT_TRUE(battle.told<BulletHitData>().empty()); // 150 away
    missile->active({-55, -1000, 100}, {-1, 0, 0}, 3000);
    missile->update(1);
    EXPECT_EQ(battle.told<BulletHitData>().size(), 1U); // the enemy; the shooter stands too far off
    // Messages told earlier stay in the list, so the unchanged 1 means that a missile explodes
    // once, however long it is updated afterwards.
    missile->update(100);
    EXPECT_EQ(battle.told<BulletHitData>().size(), 1U);
}

TEST_F(Things, aBloodPackAsksToBePickedUpByTheLivingOnly) {
    const Ref<QMBattlePersonalBox> box = make<QMBattlePersonalBox>(7);
    const Vector3 place = local()->character()->model->position();
    // The pack lies off along x only: 155 away is too far and 145 is near enough.
    box->setPosition(toInt32(place.x) + 155, toInt32(place.y), toInt32(place.z));
    box->update(1);
    EXPECT_TRUE(battle.told<PickUpBloodData>().empty());
    box->setPosition(toInt32(place.x) + 145, toInt32(place.y), toInt32(place.z));
    box->update(1);
    ASSERT_EQ(battle.told<PickUpBloodData>().size(), 1U);
    local()->character()->hp = 0;
    box->update(1);
    EXPECT_EQ(battle.told<PickUpBloodData>().size(), 1U);
    // Three updates turn it by 0.1 each, whether or not somebody can take it.
    EXPECT_NEAR(box->model->rotationZ, 0.3, 1e-9);
}

TEST_F(Things, buffsEndInAnyOrder) {
    const Ref<QMBattleCharacter> character = local()->character();
    const double speed = character->speedPlus;
    std::vector<Ref<QMBattleSpeedBuff>> buffs;
    // The rates multiply. The 0 in the middle can't be undone by dividing, so the speed has to be
    // worked out from the buffs that remain: 0.8 * 1.2 = 0.96.
    for (double rate : {0.8, 0.0, 1.2}) {
        buffs.push_back(make<QMBattleSpeedBuff>(character));
        buffs.back()->rate = rate;
        character->addBuff(buffs.back());
    }
    EXPECT_EQ(character->speedPlus, 0);
    character->removeBuff(buffs[1]);
    EXPECT_NEAR(character->speedPlus, speed * 0.96, 1e-12);
    character->removeBuff(buffs[0]);
    // Removing a buff that is already gone must change nothing, or 0.8 would be taken out twice.
    character->removeBuff(buffs[0]);
    character->removeBuff(buffs[2]);
    EXPECT_NEAR(character->speedPlus, speed, 1e-12);

    const auto shield = make<QMBattleShieldBuff>(character);
    shield->rate = 0.3;
    // 3000 ms are 60 updates of 1. Adding the shield again after 40 starts the count anew, so it
    // outlasts 59 more and ends with the 60th.
    shield->duration = 3000;
    character->addBuff(shield);
    EXPECT_NEAR(character->damageProtection, 0.7, 1e-12);
    for (int i = 0; i < 40; ++i) shield->update(1);
    character->addBuff(shield); // its time starts anew, its effect doesn't double
    for (int i = 0; i < 59; ++i) shield->update(1);
    EXPECT_NEAR(character->damageProtection, 0.7, 1e-12);
    shield->update(1);
    EXPECT_NEAR(character->damageProtection, 1, 1e-12);
}

TEST_F(Things, aSimulatedEnemyComesCloserAndAttacks) {
    QMBattleLocalNpcController& npcs = *battle.battle().localNpcController;
    npcs.addLocalNpc("enemy", 20, 2501, 305, 2);
    npcs.localNpcReborn(20, 0, -1300, 10, 90);
    const Ref<QMBattleLocalNPCPlayer> enemy = npcs.getLocalNpcById(20);
    battle.step();
    EXPECT_NEAR(enemy->character()->rotateZ, 90, 1e-6);

    enemy->aiLevel = QMBattleLocalNPCPlayer::AI_ATTACK_CUT;
    const auto distance = [&] {
        return (enemy->character()->model->position() - local()->character()->model->position()).length();
    };
    battle.step(40);
    // It starts 200 away from the player, so it must have walked at least 90 towards him.
    EXPECT_LT(distance(), 110);
    // The enemy may have struck on its way, so the health is filled up before single blows are
    // measured; no step may cost more than 29.
    local()->setHp(100);
    int lowest = 100;
    for (int i = 0; i < 400 && local()->character()->hp > 0; ++i) {
        const int before = local()->character()->hp;
        battle.step();
        EXPECT_LE(before - local()->character()->hp, 29);
        lowest = std::min(lowest, local()->character()->hp);
    }
    EXPECT_LT(lowest, 100);

    auto hit = make<HitOne>();
    hit->dmgHp = 130;
    hit->s = 1;
    hit->wID = "305";
    // Here the damage is given in dmgHp, and hp stays unset. Both pellets of one shot arrive in
    // the same step, and the death may be counted only once.
    for (int pellet = 0; pellet < 2; ++pellet) enemy->hitByPlayer(hit, local()->xid());
    EXPECT_LE(enemy->character()->hp, 0);
    EXPECT_EQ(npcs.enemyDied, 1);
}

TEST_F(Things, simulatedEnemiesStandApart) {
    QMBattleLocalNpcController& npcs = *battle.battle().localNpcController;
    // All four are born on one spot with the same goal, so only their keeping apart can separate
    // them. Each of the six pairs is checked.
    for (int bid = 20; bid < 24; ++bid) {
        npcs.addLocalNpc("enemy", bid, 2501, 305, 2);
        npcs.localNpcReborn(bid, 0, -1300, 10, 90);
        npcs.getLocalNpcById(bid)->aiLevel = QMBattleLocalNPCPlayer::AI_ATTACK_CUT;
    }
    battle.step(60);
    const auto place = [&](int bid) { return npcs.getLocalNpcById(bid)->character()->model->position(); };
    for (int one = 20; one < 24; ++one)
        for (int other = one + 1; other < 24; ++other)
            EXPECT_GT((place(one) - place(other)).length(), 60) << one << " " << other;
}

TEST_F(Things, waysAreRecorded) {
    // The recorder is shared by the whole program, so ways recorded before this test would appear
    // in the result too.
    QMPathRecordUtil& recorder = QMPathRecordUtil::instance();
    for (const char* key : {"74", "76", "74", "74", "72", "74"}) recorder.handleKey(key);
    std::vector<std::string> names;
    for (const Xml& child : Xml::parse(recorder.wayPointXML()).children()) names.emplace_back(child.name());
    // The order of the entries counts as well, and the points are numbered anew in each path:
    // path2 begins with wp1 although path1 got as far as wp2.
    EXPECT_THAT(names, testing::ElementsAre("pathNum", "path1", "wp1", "wp2", "path2", "wp1"));
}

} // namespace
} // namespace qm
