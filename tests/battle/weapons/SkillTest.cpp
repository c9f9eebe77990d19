/*
 * Tries out skills of infected characters, an electric grenade's pull and survival bonuses in the
 * sample battle, and judges them by what they do to speed, place, protection and hits. An ability
 * is made from its configured row, set off either by a key press of the local player or by calling
 * `start` directly, and then the battle is stepped on, 20 steps to a second. Since hits and
 * messages pile up until `forget`, a test forgets right before the part it wants to measure.
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponElectricGrenadeExplosionCalculator.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "tests/battle/weapons/Yard.h"

namespace qm {
namespace {

struct Skill : Yard {
    /// What infected characters have, in the hands of the local player or another one.
    Ref<QMBattleCharacterAbility> give(int32_t role, const std::string& name) { return give(role, name, man()); }
    // Looks through the rows configured for the role and makes an initialised ability from the
    // first one with this name. Without such a row the reference is empty, and the tests use it
    // unchecked, so role and name have to exist in the configuration.
    static Ref<QMBattleCharacterAbility> give(int32_t role, const std::string& name, QMBattleCharacter& character) {
        for (const Ref<AbilityVO>& row : AbilityConfig::instance().props.getValue(toText(role)).items())
            if (row->name == name) {
                const auto ability = character.createAbility(row);
                ability->init();
                return ability;
            }
        return {};
    }
    // Key down and key up come without a step between them, so whatever the skill does later it
    // has to go on with by itself.
    void press(const Ref<QMBattleCharacterAbility>& skill) {
        man().turn(true, skill->mainAction);
        man().turn(false, skill->mainAction);
    }
};

TEST_F(Skill, dashesUpToAnEnemyAndStrikes) {
    const auto dash = give(3001, "spurt");
    const double usual = man().speed();
    battle.bear(ENEMY, {300, 25, 0});
    battle.step(5);
    battle.forget();
    press(dash);
    battle.step(20);
    // The enemy stands at 300 and the dash began at 0: 190 to 270 means that he came close but
    // stopped in front of him.
    EXPECT_NEAR(place().x, 230, 40);
    const auto found = hits();
    ASSERT_EQ(found.size(), 1);
    EXPECT_EQ(found[0]->id, ENEMY);
    battle.step(30);
    EXPECT_NEAR(man().speed(), usual, 0.01);

    // The first strike would still be among the hits without this. The next press comes 50 steps
    // after the first one.
    battle.forget();
    press(dash); // it cools down
    battle.step(20);
    EXPECT_TRUE(hits().empty());
}

TEST_F(Skill, aFrenzyEndsByItself) {
    // Has to come before `give`, because making the ability is what tells the message counted
    // next.
    battle.forget();
    const auto frenzy = give(3004, "crazy");
    ASSERT_EQ(battle.told<AddEvilSkillData>().size(), 1u) << "else another role's skill stays on the screen";
    EXPECT_EQ(battle.told<AddEvilSkillData>()[0]->skillName, "crazy");
    // Reads the latest message and needs at least one; making the ability has already told one
    // with a time of 0.
    const auto waits = [&] { return battle.told<EvilSkillCoolDownData>().back()->time; };
    EXPECT_EQ(waits(), 0);
    const double usual = man().speed();
    press(frenzy);
    EXPECT_EQ(waits(), 20);
    battle.step(2);
    EXPECT_GT(man().speed(), usual * 1.5);
    // About eight seconds with no further key: the speed has to return without a release.
    battle.step(20 * 8);
    EXPECT_NEAR(man().speed(), usual, 0.01);
}

TEST_F(Skill, ofAnotherPlayerCoolsDownWhateverHeCalls) {
    battle.bear(ENEMY, {300, 25, 0});
    battle.content.addInfected(3003);
    const auto shield = give(3003, "shield_and_speedup", enemy());
    const auto isShielded = [&] { return enemy().damageProtection < 1; };
    // The shield has to hold for the first 80 steps. After 340 it must be gone although `start`
    // was called in each of them, and after 10 more without a call the next `start` has to raise
    // it again at once, as the check follows with no step between.
    for (int life = 0; life < 2; ++life) {
        for (int i = 0; i < 20 * 4; ++i, battle.step()) {
            shield->start();
            EXPECT_TRUE(isShielded());
        }
        for (int i = 0; i < 20 * 13; ++i, battle.step()) shield->start();
        EXPECT_FALSE(isShielded());
        battle.step(10);
    }
}

TEST_F(Skill, clawsHitOnceASwing) {
    const auto claws = give(3001, "melee");
    battle.bear(ENEMY, {80, 25, 0});
    battle.step(5);
    battle.forget();
    // The key stays down through both checks, so the second hit comes from a swing that repeats
    // itself, not from another press.
    claws->turn(true, claws->mainAction);
    battle.step(12);
    EXPECT_EQ(hits().size(), 1);
    battle.step(12);
    EXPECT_EQ(hits().size(), 2);
    claws->turn(false, claws->mainAction);
}

TEST_F(Skill, whatIsSpatBurstsAndHarmsWhoIsNear) {
    battle.content.addWeapon(820);
    // Something to burst against, 220 in front of the player, which leaves him near enough to be
    // the one who is hit.
    build({{"wall", {220, -300, 0}, {240, 300, 600}}});
    const auto jet = give(3002, "jet");
    press(jet);
    EXPECT_TRUE(battle.told<UseSkillData>().empty()); // half a cooldown passes first
    battle.step(20 * 8);
    battle.forget();
    press(jet);
    // The press is answered by a message to the server; the test then plays the server's part and
    // calls `start` itself.
    ASSERT_EQ(battle.told<UseSkillData>().size(), 1);
    jet->start(); // as the server allows
    battle.step(40);
    const auto found = hits();
    ASSERT_EQ(found.size(), 1);
    EXPECT_EQ(found[0]->id, SampleBattle::LOCAL);
    EXPECT_EQ(found[0]->wID, "820");
}

TEST_F(Skill, electricGrenadesPullTheMotherOfTheInfected) {
    battle.content.addWeapon(850);
    for (const auto& [type, pulled] : {std::pair{1, false}, {3, true}}) {
        stand({0, 0, 0});
        auto grenade = QMWeaponPoolUtil::instance().popWeapon(PropConfig::instance().getWeapon(850),
                                                              SampleBattle::controller().localPlayer->character());
        grenade->active();
        grenade->deactive();
        const auto ability = grenade->getAbilityByName("throw_and_explosion").as<QMBattleWeaponThrowExplosionAbility>();
        // The same blast is tried on both types: type 1 has to stay where he is, type 3 is drawn
        // towards it, past 200 of the 400 between them.
        SampleBattle::controller().localPlayer->setCharacterType(type);
        const auto blast = make<QMBattleWeaponElectricGrenadeExplosionCalculator>();
        blast->explosionCalculate(ability, {400, 0, 0});
        grenade = nullptr; // it is gone, its force is not
        battle.forget();
        battle.step(30);
        EXPECT_EQ(place().x > 200, pulled) << type;
        battle.step(30);
        // The pull has to end: after 60 steps he may move no more than 0.1 in the next 20.
        const Vector3 then = place();
        battle.step(20);
        EXPECT_NEAR(place().x, then.x, 0.1) << type;
        EXPECT_EQ(hits().size(), pulled ? 1 : 0) << type;
    }
}

TEST_F(Skill, survivalBonusesEndAfterTwentySeconds) {
    QMBattlePveAbility& upgrades = *man().pveAbility;
    // Bonuses are percentages and multiply: 1.5 * 2 = 3. The one given with 0 still counts at the
    // end of the test.
    upgrades.upgradeHarmfulness(150, 0);
    upgrades.upgradeHarmfulness(200, 5);
    EXPECT_DOUBLE_EQ(upgrades.getHarmfulness(), 3);
    battle.step(300);
    // Replaces the 200 given with the same 5 instead of multiplying with it: 1.5 * 1.2 = 1.8. Its
    // time starts anew at step 300, so it still counts at step 600, when the first would have been
    // over since step 400, and is gone by step 710.
    upgrades.upgradeHarmfulness(120, 5); // from the beginning again
    battle.step(300);
    EXPECT_DOUBLE_EQ(upgrades.getHarmfulness(), 1.8);
    battle.step(110);
    EXPECT_DOUBLE_EQ(upgrades.getHarmfulness(), 1.5);
    // One tip for two bonuses: the replaced one ends silently.
    const auto tips = battle.told<VanishTextTipShowData>();
    ASSERT_EQ(tips.size(), 1);
    EXPECT_EQ(tips[0]->key, "shengcun_attupover");
}

} // namespace
} // namespace qm
