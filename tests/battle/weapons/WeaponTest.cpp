/*
 * Plays weapons in the sample battle and checks ammunition, camera, flight, hits and messages,
 * first for the local player's guns, blades and grenades, then for weapons in another player's
 * hands, and at last for the bomb. The local player mostly acts through keys, while the other
 * player's weapons are started by calls or by a server message. A weapon has to be drawn before it
 * can be used, so the fixture steps the battle after a change and then forgets what was told. The
 * bomb is driven by state messages handed straight to it, and what it answers is read from tips,
 * hands and hits.
 */
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponMissileAbility.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/effect/QMBattleExplosionEffect.h"
#include "battle/logic/model/weapon/calculator/Launch.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponDeviationCalculator.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponFlashbangExplosionCalculator.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/model/weapon/QMDiscardedWeapon.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "platform/scene/Camera.h"
#include "platform/services/Random.h"
#include "tests/battle/weapons/Yard.h"
#include "zgamenet/logicServerData/BattleObjects.h"

#include <set>

namespace qm {
namespace {

struct Weapon : Yard {
    // Draws a weapon that he already carries and forgets what was told meanwhile. The assertion at
    // the end leaves just this helper when it fails; the calling test goes on.
    void take(int32_t weapon) {
        man().changeWeapon(weapon);
        battle.step(30);
        battle.forget();
        ASSERT_EQ(gun().vo()->id, weapon);
    }
    /// Another primary weapon in the first package.
    void give(int32_t weapon) {
        // The content has to be there before the weapon is made, or it would start with a
        // placeholder model.
        battle.content.addWeapon(weapon);
        const auto made = QMWeaponPoolUtil::instance().popWeapon(PropConfig::instance().getWeapon(weapon),
                                                                 SampleBattle::controller().localPlayer->character());
        made->slot = QMBattleCharacter::PACKAGE_SLOT_PRIMARY;
        made->deactive();
        // Takes the place of the gun that was in this slot.
        man().weaponList[1][made->slot] = made;
        // Goes by way of 901, so that the replaced gun is out of his hands before the new one is
        // drawn.
        man().changeWeapon(901);
        take(weapon);
    }
    // Counted from what the clip lacks, so it holds only since the clip was last full: after a
    // reload it is back at 0.
    int shots() { return gun().clipCapacity - gun().clipBulletsNumber; }
    /// Switches to the scope's next zoom level; after the last one the scope closes.
    void zoom(int32_t pause = 4) {
        // With the usual pause a press takes five steps in all, one held and four after the
        // release.
        hold("special", 1);
        release("special", pause);
    }
};

TEST_F(Weapon, firesAtItsRateWhileTheTriggerIsHeldAndLoadsByItself) {
    const auto fire = gun().getAbilityByName("fire").as<QMBattleWeaponFireAbility>();
    hold("normal", 20);
    // 20 steps are one second, so the shots should match the rate. At a rate of 10 the tolerance
    // is 4.5, which allows 6 to 14 shots.
    EXPECT_NEAR(shots(), fire->firingRate(), fire->firingRate() * 0.35 + 1);
    release("normal", 20);
    // Taken 20 steps after the release, so that a shot still under way is counted before the
    // trigger must be silent.
    const int fired = shots();
    battle.step(20);
    EXPECT_EQ(shots(), fired);

    const int32_t reserve = gun().remainingBulletsNumber;
    // With a single bullet in the clip the short burst empties it, and loading has to begin
    // without the reload key. The clip is then filled from zero, which takes a whole clip from the
    // reserve: with 30 and 90 it would end at 30 and 60.
    gun().setBullets(1, reserve);
    hold("normal", 2);
    release("normal", 120);
    EXPECT_EQ(gun().clipBulletsNumber, gun().clipCapacity);
    EXPECT_EQ(gun().remainingBulletsNumber, reserve - gun().clipCapacity);
}

TEST_F(Weapon, reloadsOnlyTheRemainingBullets) {
    // Fewer bullets in reserve than the clip has room for: 10 + 3 = 13 and nothing is left,
    // instead of a full clip.
    gun().setBullets(10, 3);
    man().turnAction(true, "reload");
    battle.step(100);
    EXPECT_EQ(gun().clipBulletsNumber, 13);
    EXPECT_EQ(gun().remainingBulletsNumber, 0);
    hold("reload", 100); // nothing to load
    EXPECT_EQ(gun().clipBulletsNumber, 13);
}

TEST_F(Weapon, loadsShellByShellUntilTheTriggerIsPulled) {
    give(101);
    gun().setBullets(2, 20);
    // The time for one shell in steps, as `reloadTime` is in seconds: 0.5 would be 10 steps.
    const double shell = static_cast<ReloadAbilityVO&>(*gun().getAbilityByName("reload")->vo).reloadTime * 20;
    man().turnAction(true, "reload");
    // Stops in the middle of a shell. From the 2 it began with, the clip should have grown to
    // between 3 and 5.
    battle.step(toInt32(shell * 3.5) + 2);
    const int32_t loaded = gun().clipBulletsNumber;
    EXPECT_NEAR(loaded, 4, 1);
    // The trigger stays down from here until after the next wait. One shell's time later the clip
    // must be exactly one lower, which shows both that loading ended and that one shot was fired.
    hold("normal", 1);
    EXPECT_EQ(gun().clipBulletsNumber, loaded); // it has to be closed first
    battle.step(toInt32(shell) + 3);
    release("normal", 1);
    EXPECT_EQ(gun().clipBulletsNumber, loaded - 1);
    EXPECT_FALSE(hits().size()); // nobody there
}

TEST_F(Weapon, hasToSpinUpBeforeItFires) {
    give(705);
    // Five steps of holding aren't enough for a first shot, but after 25 there must be more than
    // three.
    hold("normal", 5);
    EXPECT_EQ(shots(), 0);
    battle.step(20);
    EXPECT_GT(shots(), 3);
    release("normal", 20);
    const int fired = shots();
    battle.step(20);
    EXPECT_EQ(shots(), fired);
}

TEST_F(Weapon, launchesOneRocketALife) {
    give(341);
    battle.bear(ENEMY, {820, 25, 0});
    battle.step(5);
    // Forgets first, so each call returns the hits of its own launch. The 70 steps after the
    // release leave time for the flight and the blast.
    const auto blasts = [&] {
        battle.forget();
        hold("special", 2);
        release("special", 70);
        return hits();
    };
    const auto found = blasts();
    ASSERT_EQ(found.size(), 1);
    EXPECT_EQ(found[0]->id, ENEMY);
    EXPECT_EQ(found[0]->wID, "341");
    // Reloading must not bring the rocket back.
    hold("reload", 1);
    release("reload", 100);
    EXPECT_TRUE(blasts().empty());
    // `stand` brings him to life anew, which is what gives the rocket back; then the weapon has to
    // be drawn again.
    stand({0, 0, 0});
    man().changeWeapon(901);
    take(341);
    EXPECT_EQ(blasts().size(), 1) << "another life";
}

TEST_F(Weapon, isThrownAtASteeperAngleThanTheView) {
    // A pitch of -90 is level. At -60 he looks 30 degrees up, a rise of 0.577, but the throw has
    // to rise by 0.667; looking down it is as much steeper.
    for (const auto& [pitch, rise] : {std::pair{-90, 0.0}, {-60, 2 / 3.0}, {-120, -2 / 3.0}}) {
        look(90, pitch);
        // `look` sets the angles alone. No step runs before the launch is computed, so the
        // direction has to be brought up to date by hand.
        man().direction = man().getDirection();
        const Vector3 way = Launch::from(man(), 0, 0).direction;
        EXPECT_NEAR(way.z / way.x, rise, 0.001) << pitch;
    }
}

TEST_F(Weapon, isNotThrownThroughAWall) {
    build({{"wall", {60, -300, 0}, {65, 300, 600}}});
    // Where a throw would begin for a view, found without throwing anything.
    const auto launch = [this](double yaw, double pitch = -90) {
        look(yaw, pitch);
        man().direction = man().getDirection();
        return Launch::from(man(), 60, 0).place;
    };
    // With nothing in the way a throw begins 100 from him, as the one to the back shows. The
    // wall's face is at 60, so it begins at 50, ten before it. At 45 degrees the point moves back
    // along the line of the throw to y = -50; sliding along the wall would have left it at about
    // -71.
    EXPECT_NEAR(launch(90).x, 50, 0.1);
    EXPECT_NEAR(launch(45).x, 50, 0.1);
    EXPECT_NEAR(launch(45).y, -50, 0.1) << "it doesn't slide along";
    EXPECT_NEAR(launch(-90).x, -100, 0.1);
    EXPECT_NEAR(launch(-90, -170).z, 10, 0.1) << "nor through the floor";

    take(801);
    look(90);
    // Held by the test, because his hands will be given another weapon after the throw.
    const Ref<QMBattleWeapon> grenade = man().currentWeapon;
    hold("normal", 1);
    release("normal");
    double farthest = -1000;
    // The grenade doesn't have a model in every step, so it is asked for each time.
    for (int i = 0; i < 60; ++i, battle.step())
        if (grenade->model()) farthest = std::max(farthest, grenade->model()->x);
    EXPECT_EQ(battle.told<FireInTheHoleData>().size(), 1);
    EXPECT_LT(farthest, 60);
}

TEST_F(Weapon, dropsItsScopeForAWhileAfterAShot) {
    give(601);
    const Ref<Camera>& eyes = SampleBattle::battle().world->camera();
    const double wide = eyes->fov;
    // Each level has to narrow the view to less than 0.6 of the one before, so the second is below
    // 0.36 of the unscoped view. The third press closes the scope and the fourth begins again at
    // the first level.
    zoom();
    const double near = eyes->fov;
    EXPECT_LT(near, wide * 0.6);
    zoom();
    EXPECT_LT(eyes->fov, near * 0.6);
    zoom();
    EXPECT_NEAR(eyes->fov, wide, 0.01); // and round again
    zoom();
    EXPECT_NEAR(eyes->fov, near, 0.01);

    // The shot is fired at the first level. Nine steps after the trigger is pulled the scope is
    // off, and a zoom pressed then doesn't show. 20 steps later the view is back at the first
    // level, not at the second.
    hold("normal", 1);
    release("normal", 8);
    EXPECT_EQ(shots(), 1);
    EXPECT_NEAR(eyes->fov, wide, 0.01);
    zoom();
    EXPECT_NEAR(eyes->fov, wide, 0.01);
    battle.step(20);
    EXPECT_NEAR(eyes->fov, near, 0.01);
}

TEST_F(Weapon, staysZoomedWhenItsScopeIsReopenedAtOnce) {
    give(601);
    const Ref<Camera>& eyes = SampleBattle::battle().world->camera();
    zoom();
    const double near = eyes->fov;
    zoom();
    // Just two steps lie between this press and the next, instead of five, so that the scope is
    // reopened right after its closing began.
    zoom(1); // closes the scope
    zoom();
    EXPECT_NEAR(eyes->fov, near, 0.01);
}

TEST_F(Weapon, hitsOncePerSwing) {
    take(901);
    battle.bear(ENEMY, {60, 25, 0});
    battle.step(5);
    battle.forget();
    // The time between two stabs in seconds. Three times as long is held, which gives three hits,
    // or four if swings fall on both ends of that time.
    const double swing = static_cast<MeleeAbilityVO&>(*gun().getAbilityByName("melee")->vo).meleeStabInterval;
    hold("normal", toInt32(swing * 20 * 3));
    release("normal", 40);
    const size_t found = hits().size();
    EXPECT_GE(found, 3U);
    EXPECT_LE(found, 4U);
    EXPECT_EQ(hits()[0]->id, ENEMY);
}

TEST_F(Weapon, existsForEveryExplosion) {
    // Collects the effect types of all configured throw abilities; rows of other kinds give an
    // empty reference and are passed over. The types between the two bounds are consecutive
    // numbers, so one added among them needs a weapon that shows it.
    std::set<int32_t> shown;
    for (const auto& rows : AbilityConfig::instance().props.getArray())
        for (const Ref<AbilityVO>& row : rows.items())
            if (const auto thrown = row.as<ThrowAbilityVO>()) shown.insert(thrown->effectType);
    for (int32_t type = QMBattleExplosionEffect::TYPE_XMAS; type <= QMBattleExplosionEffect::TYPE_ZUQIU; ++type)
        EXPECT_TRUE(shown.contains(type)) << type;
}

TEST_F(Weapon, isThrownBouncesAndHarmsItsThrower) {
    take(801);
    build({{"wall", {400, -300, 0}, {420, 300, 600}}});
    // Keeps the thrown grenade at hand, both to follow its model and to tell it from the next one.
    const Ref<QMBattleWeapon> grenade = man().currentWeapon;
    const size_t buffs = man().buffs.size();
    man().turnAction(true, "normal");
    man().turnAction(false, "normal");
    battle.step(6);
    EXPECT_TRUE(battle.told<FireInTheHoleData>().empty()); // the arm swings first
    double farthest = 0;
    // Runs until the first hit is proposed, at most 120 steps, and notes how far the grenade got.
    for (int i = 0; i < 120 && !battle.told<BulletHitData>().size(); ++i) {
        battle.step();
        if (grenade->model()) farthest = std::max(farthest, grenade->model()->x);
    }
    EXPECT_EQ(battle.told<FireInTheHoleData>().size(), 1);
    // It must have flown a good way towards the wall at 400 without passing it, and still the one
    // hit is the thrower himself.
    EXPECT_GT(farthest, 150);
    EXPECT_LT(farthest, 400);
    const auto found = hits();
    ASSERT_EQ(found.size(), 1);
    EXPECT_EQ(found[0]->id, SampleBattle::LOCAL);
    EXPECT_EQ(found[0]->wID, "801");
    ASSERT_TRUE(man().currentWeapon); // the next one is in his hands
    EXPECT_NE(man().currentWeapon, grenade);
    EXPECT_EQ(man().buffs.size(), buffs); // whose weight alone he carries
}

TEST_F(Weapon, ofAnotherPlayerFiresWithoutHitsOrCalls) {
    battle.bear(ENEMY, {600, 25, 0});
    battle.step(30);
    battle.forget();
    QMBattleWeapon& theirs = *enemy().currentWeapon;
    const int32_t before = theirs.clipBulletsNumber;
    // Gets the ability by its number, the way a call from the server would name it.
    const auto trigger = theirs.rpcAbility(theirs.getAbilityByName("fire")->id);
    trigger->start();
    battle.step(10);
    trigger->stop();
    battle.step(10);
    const int32_t after = theirs.clipBulletsNumber;
    // At least two shots in ten steps, so the weapon repeats by itself between `start` and `stop`.
    EXPECT_LT(after, before - 1);
    battle.step(10);
    EXPECT_EQ(theirs.clipBulletsNumber, after);
    // A weapon of another player shows its shots and uses up its clip, but the local side neither
    // proposes hits nor calls anyone for it.
    EXPECT_TRUE(hits().empty());
    EXPECT_TRUE(battle.told<BroadcastRPCData>().empty());
}

TEST_F(Weapon, ofAnotherPlayerFiresNoFasterThanItCan) {
    battle.content.addWeapon(341);
    for (const auto& [weapon, name] : {std::pair{1, "fire"}, {341, "missile"}}) {
        battle.bear(ENEMY, {600, 25, 0});
        enemy().changeWeapon(weapon);
        battle.step(30);
        const auto trigger = enemy().currentWeapon->getAbilityByName(name);
        // The rocket launcher counts its rockets in the ability, not in the weapon's clip; the
        // cast is empty for the ordinary gun, which falls back to the clip.
        const auto left = [&] {
            const auto rockets = trigger.as<QMBattleWeaponMissileAbility>();
            return rockets ? rockets->clipBulletsNumber : enemy().currentWeapon->clipBulletsNumber;
        };
        const int32_t before = left();
        // No step passes during these calls, so one shot is fired at once. Of all the others one
        // is remembered and follows within the next 60 steps, which makes two out of 10,000.
        for (int i = 0; i < 10'000; ++i) {
            trigger->start();
            trigger->stop();
        }
        EXPECT_EQ(before - left(), 1) << name;
        battle.step(60);
        EXPECT_EQ(before - left(), 2) << name << ": the second of two quick shots comes late, not never";

        // Calls ten times a step for one second and returns what was fired, with or without an end
        // to each shot. Both ways must give the same number, give or take one, so leaving out
        // `stop` can't raise the rate.
        const auto shots = [&](bool ends) {
            const int32_t from = left();
            for (int i = 0; i < 20; ++i) {
                for (int call = 0; call < 10; ++call) {
                    trigger->start();
                    if (ends) trigger->stop();
                }
                battle.step();
            }
            return from - left();
        };
        EXPECT_NEAR(shots(false), shots(true), 1) << name << ": nor without the end of a shot";
    }
}

TEST_F(Weapon, ofAnotherPlayerIsThrownAsTheServerSays) {
    battle.bear(ENEMY, {600, 25, 0});
    enemy().changeWeapon(801);
    battle.step(10);
    const Ref<QMBattleWeapon> grenade = enemy().currentWeapon;
    grenade->rpcAbility(grenade->getAbilityByName("throw_and_explosion")->id)->start();
    // The arm is already swinging when the server's message arrives.
    battle.step(14);
    auto message = make<FireInTheHoleReB>();
    message->bid = ENEMY;
    // The flight follows the message: it begins at x = 600 and goes along x, so two steps later
    // the grenade must be beyond 610. `wp` names the weapon he holds afterwards.
    message->x = 600, message->z = 150;
    message->dx = 1, message->v = 30;
    message->wp = 305;
    SampleBattle::controller().handleFireInTheHoleReB(message);
    battle.step(2);
    EXPECT_GT(grenade->model()->x, 610);
    battle.step(20);
    ASSERT_TRUE(enemy().currentWeapon);
    EXPECT_EQ(enemy().currentWeapon->vo()->id, 305);
    EXPECT_EQ(enemy().state(), QMBattleCharacter::STATE_IDLE);
}

TEST_F(Weapon, showsAPlaceholderUntilItsModelsAreLoaded) {
    // Makes ready the models of 315 and not those of 308, which is the weapon made next; it has to
    // borrow the others for the time being.
    battle.content.addWeapon(315);
    const auto weapon = QMWeaponPoolUtil::instance().popWeapon(PropConfig::instance().getWeapon(308),
                                                               SampleBattle::controller().localPlayer->character());
    EXPECT_TRUE(weapon->fakeModel);
    EXPECT_EQ(weapon->fpModel->name, "fpModel315");
    EXPECT_GT(weapon->fpModel->numChildren(), 0);
    battle.content.addWeapon(308);
    battle.step(60); // bit by bit
    // The test put this weapon in no package, so it updates it itself; that is when the loaded
    // models replace the placeholder.
    weapon->update(1);
    EXPECT_FALSE(weapon->fakeModel);
    EXPECT_EQ(weapon->tpModel->name, "tpModel308");
    EXPECT_EQ(weapon->model()->numChildren(), 2);
}

TEST_F(Weapon, canBePickedUpFromNearBy) {
    const auto weapon = make<QMDiscardedWeapon>();
    weapon->model = make<Node3D>();
    // The reach ends between 179 and 181 sideways and between 79 and 81 in height, each tried on
    // its own axis.
    for (const auto& [x, z, near] : {std::tuple{179, 0, true}, {181, 0, false}, {0, 79, true}, {0, 81, false}}) {
        weapon->model->setPosition(place() + Vector3{1.0 * x, 0, 1.0 * z});
        EXPECT_EQ(weapon->canPick(), near) << x << " " << z;
    }
}

TEST_F(Weapon, spraysWithinItsBounds) {
    const auto fire = gun().getAbilityByName("fire").as<QMBattleWeaponFireAbility>();
    const auto spray = make<QMBattleWeaponDeviationCalculator>();
    spray->init(fire);
    const Vector3 aim = man().direction;
    double widest = 0;
    for (int burst = 0; burst < 50; ++burst) {
        // Each burst gets deviations of its own; within a burst the shots are counted from 1.
        spray->refreshDeviateCache();
        for (int32_t shot = 1; shot <= 80; ++shot) { // also past its tables
            Vector3 direction;
            spray->calculateDirection(shot, direction, false);
            EXPECT_NEAR(direction.length(), 20000, 1);
            // The directions have a length of 20000, so dividing the product with the aim by it
            // gives the cosine of the angle. Rounding can push that slightly above 1, where `acos`
            // would return no number, hence the limit.
            widest = std::max(widest, std::acos(std::min(direction.dot(aim) / 20000, 1.0)));
        }
    }
    // In radians: some spray has to show, yet it stays below about 37 degrees.
    EXPECT_GT(widest, 0.001);
    EXPECT_LT(widest, 0.65);
}

TEST_F(Weapon, flashbangBlindsLongerIfNearAndInView) {
    const int32_t flashbang = 811;
    battle.content.addWeapon(flashbang);
    const auto weapon = QMWeaponPoolUtil::instance().popWeapon(PropConfig::instance().getWeapon(flashbang),
                                                               SampleBattle::controller().localPlayer->character());
    const auto ability = weapon->getAbilityByName("throw_and_explosion").as<QMBattleWeaponThrowExplosionAbility>();
    // Sets off the blast at the given distance along his view without a throw, and returns how
    // long he is blinded, 0 if no flash was shown.
    const auto flash = [&](double x) {
        battle.forget();
        make<QMBattleWeaponFlashbangExplosionCalculator>()->explosionCalculate(ability, {x, 0, 100});
        const auto shown = battle.told<ShowFlashData>();
        return shown.empty() ? 0 : shown[0]->flashTime;
    };
    const double ahead = flash(300);
    EXPECT_GT(ahead, 0);
    EXPECT_LT(flash(1500), ahead);
    // The same distance, but behind his back: shorter, though he is still blinded.
    EXPECT_LT(flash(-300), ahead);
    EXPECT_GT(flash(-300), 0);
    // Stands between him and the flash and is higher than it, 300 against 100, so nothing may be
    // shown at all.
    build({{"wall", {150, -300, 0}, {170, 300, 300}}});
    EXPECT_EQ(flash(300), 0);
}

// --- The bomb ----------------------------------------------------------------------------------------------------

struct Bomb : Yard {
    Ref<QMBattleBomb> bomb = make<QMBattleBomb>();
    // The test framework calls this override alone, so the yard has to be set up from here.
    void SetUp() override {
        Yard::SetUp();
        bomb->init();
    }
    // Hands the bomb a state as if the server had sent it. The holder is 0 where nobody has it.
    void tell(int32_t state, int32_t holder = 0, const Vector3& place = {100, 0, 0}) {
        auto sync = make<C4Sync>();
        sync->state = state;
        sync->hlbID = holder;
        sync->x = place.x, sync->y = place.y, sync->z = place.z;
        bomb->handleChange(sync);
    }
    // The last tip since the previous call. It forgets what it has read, so the next call can't
    // return the same tip again.
    std::string tip() {
        const auto tips = battle.told<VanishTextTipShowData>();
        battle.forget();
        return tips.empty() ? "" : tips.back()->key;
    }
};

TEST_F(Bomb, goesThroughItsStatesWithTheServer) {
    struct Step {
        int32_t state, holder;
        std::string tip;
    };
    // The tip depends on the state it comes from, too: 3 after 1 says that the bomb is set, but 3
    // after 4 that defusing failed. Going back to 0 is silent and may be repeated.
    for (const Step& step : {Step{1, ENEMY, "btl_bomb_goal2"},
                             {2, 0, "btl_bomb_drop2"},
                             {1, ENEMY, "btl_bomb_goal2"},
                             {3, ENEMY, "btl_bomb_set2"},
                             {4, 1, "btl_bomb_defusing2"},
                             {3, 0, "btl_bomb_defusefail2"},
                             {4, 1, "btl_bomb_defusing2"},
                             {5, 0, "btl_bomb_defuse2"},
                             {0, 0, ""},
                             {0, 0, ""}}) {
        tell(step.state, step.holder);
        EXPECT_EQ(bomb->state(), step.state);
        EXPECT_EQ(tip(), step.tip) << step.state;
    }
    tell(2);
    // From 2 the bomb can't go straight to 3; the refused change must leave the state as it was.
    EXPECT_THROW(tell(3), Error);
    EXPECT_EQ(bomb->state(), 2);
}

TEST_F(Bomb, isInTheHandsOfItsHolderUntilItIsPlanted) {
    for (int times = 0; times < 2; ++times) { // the server may say so again
        tell(1, SampleBattle::LOCAL);
        EXPECT_EQ(man().currentWeapon, bomb->bombObject);
        battle.step(30);
    }
    bomb->isInPlantArea = true;
    bomb->onMouseDown();
    EXPECT_EQ(man().state(), QMBattleCharacter::STATE_ATTACK);
    // Being in the area counts when planting ends, not just when it begins: here it fails after
    // the full time and he is free again.
    bomb->isInPlantArea = false; // he has run on
    battle.forget();
    battle.step(110);
    EXPECT_EQ(tip(), "btl_bomb_setfail");
    EXPECT_EQ(man().state(), QMBattleCharacter::STATE_IDLE);
}

TEST_F(Bomb, isPlantedNoMoreOnceTheRoundIsOver) {
    tell(1, SampleBattle::LOCAL);
    battle.step(30);
    bomb->isInPlantArea = true;
    bomb->onMouseDown();
    battle.step(20);
    // Frees him at once, without a step. The remaining time then passes with no tip, neither of
    // success nor of failure.
    bomb->handleRoundOver();
    EXPECT_EQ(man().state(), QMBattleCharacter::STATE_IDLE);
    battle.forget();
    battle.step(110);
    EXPECT_EQ(tip(), "");
    tell(1, SampleBattle::LOCAL);
    EXPECT_FALSE(bomb->isSettingBomb());
}

TEST_F(Bomb, staysWithItsHolderThroughAReborn) {
    QMBattleWeaponController& weapons = *SampleBattle::battle().weaponController;
    // The controller's own bomb replaces the fixture's, since the drop below is handled by the
    // controller and both have to be about the same one.
    bomb = weapons.bomb();
    tell(1, SampleBattle::LOCAL);
    auto drop = make<DiscardWeaponRe>();
    drop->bID = SampleBattle::LOCAL;
    drop->id = 7, drop->wId = QMBattleBomb::weaponTypeId;
    drop->flag = QMBattleWeaponController::BOMB_DROPPED;
    weapons.handleDiscardWpBro(drop);
    EXPECT_FALSE(man().bombWeapon());
    bomb->handleRoundOver();
    // He becomes the holder while his old character is still there. Coming to life must not lose
    // the bomb.
    tell(1, SampleBattle::LOCAL); // in the next round, before he comes to life
    battle.bear(SampleBattle::LOCAL, {});
    EXPECT_TRUE(man().bombWeapon());
}

TEST_F(Bomb, harmsWhoIsNearWhenItGoesOff) {
    for (const auto& [x, harms] : {std::pair{100, true}, {20000, false}}) {
        // Back to the first state, because the pass before has left the bomb exploded.
        tell(0);
        tell(3, ENEMY, {1.0 * x, 0, 0});
        battle.forget();
        tell(6, 0, {1.0 * x, 0, 0});
        EXPECT_EQ(hits().size(), harms ? 1 : 0);
    }
}

} // namespace
} // namespace qm
