// How characters look: bodies, their placeholders, what they wear, the infected.
#include "tests/battle/characters/Fight.h"

#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"
#include "battle/logic/model/adornment/QMBattleAdornment.h"
#include "battle/logic/model/animation/monster/QMBattleMonsterAnimation.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/net/QMBattleNetThrowingWeapon.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/logic/util/QMModel3DPoolUtil.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"

using namespace qm;
using testing::ElementsAre;

namespace {

// Adds to the common battle what is needed to follow bodies through loading, change of side and
// pooling.
struct Bodies : Fight {
    /// Assets that come during a battle are parsed bit by bit.
    void parseAll() {
        // More turns than are needed do no harm. The step afterwards lets the characters take up
        // what has become ready.
        for (int i = 0; i < 200; ++i) QMAssetsManager::instance().parseOneMesh3DModel();
        battle.step();
    }
    static std::vector<std::string> partsOf(const Node3D& body) {
        std::vector<std::string> names;
        for (const Ref<Node3D>& part : body.children()) names.push_back(part->name);
        return names;
    }
};

} // namespace

TEST_F(Bodies, arePlaceholdersUntilTheirModelsAreLoaded) {
    // Set before the battle begins, while no content exists for 2502, so the enemy has to borrow
    // the body of 2501.
    battle.players.getValue("2")->player->rid = 2502;
    begin();
    QMBattleCharacter& enemy = other(ENEMY);
    EXPECT_EQ(enemy.modelChaName, "2501");
    // A body is named by character and side: 2501 on side 2 gives 25012.
    EXPECT_EQ(enemy.tpModel->name, "25012"); // of its own side
    EXPECT_THAT(partsOf(*enemy.tpModel), ElementsAre("xiabanshen", "shangbanshen", "tou", "Colliders"));
    EXPECT_EQ(upperClip(enemy), "daiji");

    // With the battle known to the logic thread, added content waits for its turns to be parsed,
    // as it does in play. The step after adding shows that waiting models don't replace the
    // placeholder yet.
    QMThreadProxy::instance().logicThread()->battle = QMBattle::getInstance();
    battle.content.addCharacter(2502);
    battle.step();
    EXPECT_EQ(enemy.modelChaName, "2501");
    parseAll();
    EXPECT_EQ(enemy.modelChaName, "2502");
    EXPECT_EQ(enemy.tpModel->name, "25022");
    EXPECT_TRUE(enemy.tpModel->visible);
    EXPECT_EQ(upperClip(enemy), "daiji");
    // The thread proxy outlives the test; a battle left in it would make later tests load in turns
    // too.
    QMThreadProxy::instance().logicThread()->battle = nullptr;
}

TEST_F(Bodies, changeWithTheSideAndReturnToThePool) {
    begin();
    QMBattleCharacter& enemy = other(ENEMY);
    // Holding on to the old body makes it possible to recognise it when the pool gives it out
    // again.
    const Ref<Node3D> first = enemy.tpModel;
    enemy.changeSide();
    EXPECT_EQ(enemy.tpModel->name, "25011");
    EXPECT_EQ(enemy.weaponList[0].size(), 4U);
    QMModel3DPoolUtil& pools = QMModel3DPoolUtil::instance();
    // The first pop gives the body returned by the change of side, the second a different one.
    // They are then returned in reverse, so getting fresh back shows that the pool gives out the
    // longest returned first.
    const Ref<TpModelRecord> again = pools.popFromTpChasPool("2501", 2), fresh = pools.popFromTpChasPool("2501", 2);
    EXPECT_EQ(again->model, first);
    pools.pushToTpChasPool(fresh);
    pools.pushToTpChasPool(again);
    EXPECT_EQ(pools.popFromTpChasPool("2501", 2), fresh); // in the order of their return
}

TEST_F(Bodies, wearOnlyTheAdornmentsOfTheirSide) {
    // The partner is on side 1 and gets the same hat once for each side. Both end up in his list,
    // but only the first may show.
    for (int32_t team : {1, 2}) {
        auto hat = make<BattleAdornment>();
        hat->id = 7001, hat->team = team;
        battle.players.getValue("3")->adornments.push(toText(team), hat);
    }
    begin();
    const auto& worn = other(PARTNER).adornmentList;
    ASSERT_EQ(worn.size(), 2U);
    // Until the content arrives, an adornment is an empty node to which the model is added later.
    EXPECT_EQ(worn[0]->model->numChildren(), 0);
    battle.content.addAdornment(7001);
    battle.step(2);
    ASSERT_EQ(worn[0]->model->numChildren(), 1);
    EXPECT_TRUE(worn[0]->model->visible);
    EXPECT_TRUE(worn[0]->model->childAt(0)->visible);
    EXPECT_FALSE(worn[1]->model->childAt(0)->visible);

    // It sits on the head.
    QMWorld& world = *SampleBattle::battle().world;
    // The hat's place follows from the pose of the body, so the attach points have to be brought
    // up to date before it is measured.
    updateAttachPoints(*world.character);
    updateAttachPoints(*world.scene);
    const Ref<Skin> hat = worn[0]->model->childAt(0).as<Skin>();
    hat->computeBounds();
    // Measured from the character's own position, so the expected height of 160 doesn't depend on
    // where he stands.
    const Vector3 place = hat->localToGlobal(hat->bounds()->centre()) - other(PARTNER).model->position();
    EXPECT_NEAR(place.z, 160, 12);
    EXPECT_LT(std::hypot(place.x, place.y), 40);
}

TEST_F(Bodies, changeWhenInfectedAndBackAtTheNextSpawn) {
    battle.content.addInfected(3001);
    begin();
    QMBattleCharacter& enemy = other(ENEMY);
    const std::string human = enemy.tpModel->name;
    // The role sets more than the looks: it gives 1000 hp, takes the weapon out of his hand and
    // brings the spurt ability.
    enemy.changeRole(3001, 3, 1000, 50);
    EXPECT_EQ(enemy.tpModel->name, "3001");
    EXPECT_EQ(enemy.hp, 1000);
    EXPECT_FALSE(enemy.currentWeapon);
    EXPECT_TRUE(enemy.getAbilityByName("spurt"));
    battle.step(2);
    EXPECT_TRUE(enemy.tpModel->visible);
    EXPECT_EQ(lowerClip(enemy), "zhanlidaiji");
    EXPECT_EQ(upperClip(enemy), "pingshi");
    enemy.getAbilityByName("melee")->start(); // so others see his claws
    EXPECT_EQ(upperClip(enemy), "qingji");
    enemy.getAbilityByName("melee")->stop();
    enemy.getAbilityByName("spurt")->start();
    battle.step(10);
    EXPECT_EQ(upperClip(enemy), "zhongji");
    // The infected don't have the human death clips: whichever death is asked for, both halves
    // play siwang.
    enemy.die("housi");
    EXPECT_EQ(lowerClip(enemy), "siwang");
    EXPECT_EQ(upperClip(enemy), "siwang");

    // A spawn undoes the infection completely: type, body and weapon are human again.
    battle.bear(ENEMY, HERE + Vector3{0, 400, 0});
    battle.step();
    EXPECT_EQ(enemy.type, 1);
    EXPECT_EQ(enemy.tpModel->name, human);
    EXPECT_TRUE(enemy.currentWeapon);
}

TEST_F(Bodies, ofMonstersReportTheEndOfAnAnimation) {
    battle.content.addMonsters();
    begin();
    const auto mummy = QMModel3DPoolUtil::instance().popFromMonstersPool("mummy_tp", "NPCTpAnim_mummy");
    EXPECT_THAT(partsOf(*mummy->model), ElementsAre("xiabanshen", "shangbanshen", "tou"));
    int ends = 0;
    const auto play = [&](int steps) {
        // One update for every 50 ms, so play(60) covers three seconds. The walk is still active
        // after that, which shows that it repeats.
        for (int i = 0; i < steps; ++i) battle.clock.advance(50), mummy->upperAnimation->update();
        return clipOf(mummy->upperAnimation);
    };
    mummy->upperAnimation->playMonsterAnimation(QMBattleMonsterAnimation::MOVE);
    EXPECT_EQ(play(60), "qianzou");
    // Played once, with a call at its end. After 3 updates, 150 ms, it is still running; after 13,
    // 650 ms, it has ended and has called exactly once.
    mummy->upperAnimation->playMonsterAnimation(QMBattleMonsterAnimation::HARMED, false, [&] { ++ends; });
    EXPECT_EQ(play(3), "beijizhong");
    EXPECT_EQ(ends, 0);
    play(10);
    EXPECT_EQ(ends, 1);
}

TEST_F(Bodies, flashWhileInvincible) {
    begin();
    QMBattleNetCharacter& enemy = other(ENEMY);
    // Reads the material anew at each call, since flashing swaps it on the surface.
    const auto worn = [&] { return enemy.tpModel->childAt(0).as<Skin>()->surface(0).material; };
    enemy.startFlash();
    battle.step();
    EXPECT_EQ(worn(), enemy.invincibleMaterial);
    battle.step();
    EXPECT_EQ(worn(), enemy.tpMaterial);
    // A third step puts the flashing material on again, so that endFlash is called in the middle
    // of a flash and has something to undo.
    battle.step();
    enemy.endFlash();
    EXPECT_EQ(worn(), enemy.tpMaterial);
    // The comparisons above would prove nothing if both materials were the same.
    EXPECT_NE(worn(), enemy.invincibleMaterial);
}

TEST_F(Bodies, ofThrownGrenadesAreUsedAgain) {
    begin();
    const Ref<QMBattleCharacter> thrower(&other(ENEMY));
    const Ref<WeaponVO> row = PropConfig::instance().getWeapon(801);
    QMWeaponPoolUtil& pools = QMWeaponPoolUtil::instance();
    const auto one = pools.popFromNetThrowingWeaponPool(row, thrower),
               two = pools.popFromNetThrowingWeaponPool(row, thrower);
    pools.pushToNetThrowingWeaponPool(one);
    pools.pushToNetThrowingWeaponPool(two);
    // Returning nothing must be harmless and must not put an empty entry into the pool.
    pools.pushToNetThrowingWeaponPool({});
    // Equal values aren't enough: the pool goes by the row object itself, so a copy of the row
    // doesn't get the grenades returned under the original.
    auto copy = make<WeaponVO>(*row);
    EXPECT_NE(pools.popFromNetThrowingWeaponPool(copy, thrower), two);
    const Ref<QMBattleCharacter> other3(&other(PARTNER));
    // Here the one returned last comes out first, unlike with the bodies. It may go to another
    // holder and then belongs to that one.
    EXPECT_EQ(pools.popFromNetThrowingWeaponPool(row, other3), two);
    EXPECT_EQ(two->holdBy(), other3);
    // The first grenade was still in the pool, so getting a different one shows that dispose has
    // emptied it.
    pools.dispose();
    EXPECT_NE(pools.popFromNetThrowingWeaponPool(row, thrower), one);
}
