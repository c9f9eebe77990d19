// Cameras, boxes, looks by the game-box client, and players that this client simulates.
#include "battle/logic/controller/QMBattleBoxController.h"
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleEvilBoxController.h"
#include "battle/logic/controller/QMBattleGameBoxController.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/model/camera/QMBattleHoverCamera.h"
#include "battle/logic/model/object/QMBattleBox.h"
#include "battle/logic/model/player/QMBattleLocalNPCPlayer.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/GameBoxConfig.h"
#include "constants/BattleConstants.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Skin.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;

TEST(Cameras, HoverFromPartnerToPartner) {
    SampleBattle battle;
    // Bids 2 and 3 become partners of the local player, bid 4 an enemy.
    for (int32_t team : {1, 1, 2}) battle.join(team);
    battle.playOnServer();
    QMBattleCameraController& cameras = *SampleBattle::battle().cameraController;
    auto watched = [&] { return cameras.hoverTarget() ? cameras.hoverTarget()->bid() : ""; };
    battle.step();
    EXPECT_EQ(watched(), "");
    // The local player himself is not born yet, so the camera hovers over the first partner as
    // soon as there is one alive.
    for (int32_t bid : {2, 3, 4}) battle.bear(bid, {-1500.0 + 200 * bid, -650, 0});
    battle.step();
    EXPECT_EQ(watched(), "2");
    EXPECT_EQ(cameras.hoverCamera->followPoint.z, 120);
    // Goes round the partners 2 and 3; the enemy 4 is left out although he lives.
    for (const char* next : {"3", "2", "3"}) {
        EXPECT_TRUE(cameras.onChangeHoverTarget());
        EXPECT_EQ(watched(), next);
    }

    battle.forget();
    // Whatever is computed from a position that is not a number is not a number either, so the
    // camera must not build on its old place here.
    cameras.currentCamera->camera()->x = NAN;
    battle.step(10);
    EXPECT_FALSE(std::isnan(cameras.currentCamera->camera()->x));
    const auto states = battle.told<CameraStatusData>();
    // Ten steps bring two reports, one every five steps.
    ASSERT_EQ(states.size(), 2u);
    EXPECT_EQ(states[0]->cameraType, 2);
    EXPECT_EQ(states[0]->hoverTagetBId, 3);

    // The birth of the local player ends the hovering, and the reports name him from then on.
    battle.bear(1, {-1500, -650, 0});
    EXPECT_FALSE(cameras.isHovering());
    EXPECT_EQ(cameras.fpTarget(), SampleBattle::player(1)->character());
    battle.step(5);
    EXPECT_EQ(battle.told<CameraStatusData>().back()->hoverTagetBId, 1);
    EXPECT_THROW(cameras.setCameraType("other"), Error);
}

TEST(Boxes, AreReusedForBoxesOfTheSameType) {
    SampleBattle battle;
    battle.playOnServer();
    QMBattleBoxController& boxes = *SampleBattle::battle().boxController;
    const int32_t kind = toInt32(BoxConfig::instance().boxes.getKey(0));
    // Sends the whole list of boxes present; those missing from it are taken away. x follows from
    // the id, so box 1 lies at 100 and box 7 at 700.
    auto sync = [&](std::vector<int32_t> ids, int32_t type) {
        auto message = make<BattleBoxSync>();
        message->boxes = List<Ref<BattleBox>>::of();
        for (int32_t id : ids) {
            auto box = make<BattleBox>();
            box->id = id, box->type = type, box->x = 100 * id;
            message->boxes.push(box);
        }
        boxes.handleBoxSync(message);
    };
    sync({1, 2}, kind);
    const Ref<QMBattleBox> first = boxes.getBoxByID(1);
    EXPECT_EQ(first->model->x, 100);
    EXPECT_EQ(battle.told<UpdateEvilBoxData>().back()->boxes.size(), 2);
    // Box 7 takes over the object of box 1, so `first` now answers to id 7: a Ref kept from an
    // earlier sync does not tell which box it is.
    sync({7}, kind);
    EXPECT_EQ(boxes.getBoxByID(7), first);
    EXPECT_FALSE(boxes.getBoxByID(2));
    auto taken = make<BattlePickUpBoxRe>();
    taken->id = 7;
    boxes.handlePickUpRe(taken);
    EXPECT_EQ(battle.told<UpdateEvilBoxData>().back()->boxes.size(), 0);
    // A type that the config does not hold is an error; the box is not just passed over.
    EXPECT_THROW(sync({1}, 999), Error);
}

TEST(EvilBoxes, HumansRequestThemUntilTheServerRemovesThem) {
    SampleBattle battle;
    battle.playOnServer();
    // The test puts this controller into the battle itself, so it also has to call init.
    auto boxes = make<QMBattleEvilBoxController>();
    SampleBattle::battle().evilBoxController = boxes;
    boxes->init();
    battle.bear(1, {0, 0, 0});
    const Vector3 place = SampleBattle::player(1)->character()->model->position();
    auto sync = make<EvilBoxSync>();
    sync->boxes = List<Ref<EvilBox>>::of();
    for (int32_t id : {30, 31}) {
        auto box = make<EvilBox>();
        // Box 30 lies where the player stands and box 31 2000 units away, so one update requests
        // one box.
        box->id = id, box->x = toInt32(place.x) + (id - 30) * 2000, box->y = toInt32(place.y),
        box->z = toInt32(place.z);
        sync->boxes.push(box);
    }
    battle.forget();
    boxes->handleEvilBoxSync(sync);
    EXPECT_EQ(battle.told<VanishTextTipShowData>().size(), 1);
    boxes->update(1);
    EXPECT_EQ(battle.told<EvilPickUpBoxData>().size(), 1);

    auto taken = make<BattlePickUpBoxRe>();
    // Once the server's answer has removed box 30, the distant box 31 is left and no further
    // request goes out.
    taken->id = 30;
    boxes->handlePickUpRe(taken);
    battle.forget();
    boxes->update(1);
    EXPECT_TRUE(battle.told<EvilPickUpBoxData>().empty());
    // The same sync brings box 30 back to his place, yet as TYPE_EVIL he gets no tip and requests
    // nothing.
    SampleBattle::player(1)->character()->type = CharacterConstants::TYPE_EVIL;
    boxes->handleEvilBoxSync(sync);
    boxes->update(1);
    EXPECT_TRUE(battle.told<EvilPickUpBoxData>().empty());
    EXPECT_TRUE(battle.told<VanishTextTipShowData>().empty());
}

TEST(GameBox, ChosenLooksReplaceTheDefaultOnes) {
    const SampleContent content;
    auto weapon = [](int32_t id) { return PropConfig::instance().getWeapon(id); };
    // Without settings there is no weapon to be had, and a role comes back as it was passed in.
    QMBattleGameBoxController usual;
    usual.init();
    EXPECT_FALSE(usual.open);
    EXPECT_FALSE(usual.getWeaponIfSet(weapon(901)));
    EXPECT_EQ(usual.getRoleIfSet("2501"), "2501");

    // Has to be in place before the second controller's init. Weapons are found by value, not by
    // key: 901 stands under "b", while 801 is not among them and gives null. The role is a number
    // here and comes back as text.
    GameBoxConfig::instance().gbSettings = Value::record(
        {{"model", Value::record({{"weapon", Value::record({{"a", 0}, {"b", 901}, {"c", 123456}})}, {"role", 2502}})},
         {"blood", 1},
         {"kill", 0}});
    QMBattleGameBoxController chosen;
    chosen.init();
    EXPECT_EQ(chosen.getWeaponIfSet(weapon(901)), weapon(901));
    EXPECT_FALSE(chosen.getWeaponIfSet(weapon(801)));
    EXPECT_EQ(chosen.getRoleIfSet("2501"), "2502");
    // The setting of 1 wins over the false that is passed in.
    EXPECT_TRUE(chosen.getBloodSwitch(false));
    EXPECT_EQ(chosen.getKillIconPrefix(), "");
}

TEST(LocalNpcs, EnemiesAreReusedInEachStage) {
    SampleBattle battle;
    battle.players.getValue("1")->team = 0; // as in challenges
    battle.playOnServer();
    QMBattle::setBattleType(QMBattle::BATTLE_CHALLENGE);
    QMBattleLocalNpcController& npcs = *SampleBattle::battle().localNpcController;
    auto level = make<ChallengeLevel>();
    const ChallengeAI ai{2501, 305, {-1000, -650, 0}, 90, 1};
    // Enemies are keyed by stage from 0, teammates from 1.
    level->teammate = {{1, {ai}}, {2, {ai}}};
    level->enemy = {{0, {ai, ai}}, {1, {ai, ai, ai}}};

    EXPECT_TRUE(npcs.initNpcs(level, 0));
    EXPECT_EQ(npcs.enemyNum(), 2);
    const Ref<QMBattleLocalNPCPlayer> enemy = npcs.getLocalNpcById(2);
    ASSERT_TRUE(enemy);
    EXPECT_EQ(enemy->character()->hp, 100);
    EXPECT_EQ(enemy->team(), 1);
    EXPECT_EQ(enemy->playerBattleInfo()->packages.getValue("1")->secondaryWeapon->id, 1);

    auto hit = make<HitOne>();
    // 200 is more than the 100 hp of enemy 2, so one hit kills him; the other enemy lives, so not
    // all are dead yet.
    hit->id = 2, hit->dmgHp = 200;
    hit->hiT = "cha", hit->hiW = "body", hit->wID = "305";
    auto message = make<BulletHit>();
    message->fID = 1;
    message->hPR = {hit};
    SampleBattle::controller().handleBulletHit(message);
    EXPECT_EQ(npcs.enemyDied, 1);
    EXPECT_FALSE(npcs.isLocalNpcsAllDead());

    // The next stage has three enemies. The one who died is used again as the same object with
    // full hp, and the count of the dead goes back to 0.
    EXPECT_TRUE(npcs.initNpcs(level, 1));
    EXPECT_EQ(npcs.enemyNum(), 3);
    EXPECT_EQ(npcs.enemyDied, 0);
    EXPECT_EQ(npcs.getLocalNpcById(2), enemy);
    EXPECT_EQ(enemy->character()->hp, 100);
    EXPECT_EQ(enemy->team(), 1) << "in the uniform of the first round";
    EXPECT_EQ(npcs.localNpcs.size(), 5u) << "allies are others than the enemies";
    // There is no stage 2, so the call returns false and leaves the three enemies as they are.
    EXPECT_FALSE(npcs.initNpcs(level, 2));
    EXPECT_EQ(npcs.enemyNum(), 3);
}
