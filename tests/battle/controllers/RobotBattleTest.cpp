// Robots on the sample map: they walk their ways, find each other, fight, and come back.
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"
#include "battle/logic/model/player/QMBattleRobotPlayer.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponGrenadeExplosionCalculator.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/logic/util/QMWeaponPoolUtil.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/BattleResultVo.h"
#include "platform/services/Random.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/Hit.h"

#include <gmock/gmock.h>

using namespace qm;

namespace {

// For bids that a robot plays, such as 2; bid 1 is the local player.
Ref<QMBattleRobotPlayer> robotPlayer(int32_t bid) { return SampleBattle::player(bid).as<QMBattleRobotPlayer>(); }
Ref<QMBattleRobotCharacter> robot(int32_t bid) { return robotPlayer(bid)->robotCharacter(); }

int32_t kills(int32_t bid) { return SampleBattle::player(bid)->playerRecount()->totalKillCnt; }
int32_t deaths(int32_t bid) { return SampleBattle::player(bid)->playerRecount()->totalDeadCnt; }

} // namespace

TEST(RobotBattle, RobotsWalkTheirWayPointsInOrderAndRetreatToReload) {
    SampleBattle battle;
    battle.join(1); // no enemy holds it up
    battle.playRobots();
    std::vector<int32_t> points;
    // A minute at 20 steps a second. A point is noted when it changes, so neighbours in the list
    // differ.
    for (int i = 0; i < 20 * 60; ++i) {
        battle.step();
        const int32_t point = robot(2)->botPath().currentPoint();
        if (points.empty() || points.back() != point) points.push_back(point);
    }
    ASSERT_GE(points.size(), 6u);
    // Picks the robot's row in the config. The modulus below closes the ring: of 8 points, 7 would
    // be followed by (7 + 1) % 8 = 0.
    const auto way = static_cast<size_t>(robotPlayer(2)->property.pathIndex);
    for (size_t i = 1; i < points.size(); ++i)
        EXPECT_EQ(points[i], (points[i - 1] + 1) % MapWayPointConfig::instance().wayPointNum[way]);

    auto fromPoint = [&] { // the one that it came from
        const auto point = static_cast<size_t>(robot(2)->botPath().currentPoint());
        const MapWayPointConfig& ways = MapWayPointConfig::instance();
        return std::hypot(robot(2)->status.posX - ways.wpx[way][point], robot(2)->status.posY - ways.wpy[way][point]);
    };
    while (fromPoint() < 200) battle.step();
    // By now the robot is at least 200 units away from the point, which leaves it room to come
    // nearer again.
    const double before = fromPoint();
    // Setting the flag is enough to start the retreat. After 15 steps, 0.75 s, the robot cannot
    // fire yet; 5 s later it has cleared the flag itself.
    robot(2)->status.isReloading = true;
    battle.step(15);
    EXPECT_FALSE(robot(2)->canFire());
    EXPECT_LT(fromPoint(), before) << "back the way that it came";
    battle.step(20 * 5);
    EXPECT_TRUE(robot(2)->canFire());
    EXPECT_FALSE(robot(2)->status.isReloading);
}

/// By where it goes off.
TEST(RobotBattle, GrenadesHurtOrKill) {
    SampleBattle battle;
    battle.join(2);
    battle.playRobots();
    battle.step(20);
    QMBattleLocalCharacter& man = *SampleBattle::controller().localPlayer->localCharacter();
    man.hp = 100000;     // whatever the robot shoots meanwhile
    battle.step(20 * 7); // nobody is invincible any more
    // The grenade belongs to the local player, so the first target is the thrower himself and the
    // second an enemy.
    const auto grenade = QMWeaponPoolUtil::instance().popWeapon(PropConfig::instance().getWeapon(801),
                                                                SampleBattle::controller().localPlayer->character());
    grenade->active();
    const auto ability = grenade->getAbilityByName("throw_and_explosion").as<QMBattleWeaponThrowExplosionAbility>();
    // The scale for the blast's distance. A grenadeQuality of 0.005, say, would give 200, and the
    // first blast would go off 160 above the target: near enough to hurt, too far to kill.
    const double reach = 1 / static_cast<const ThrowAbilityVO&>(*ability->vo).grenadeQuality;
    for (QMBattleCharacter* target :
         {static_cast<QMBattleCharacter*>(&man), static_cast<QMBattleCharacter*>(&*robot(2))}) {
        const int32_t before = target->hp = 100; // whoever shot at them meanwhile
        const auto blast = make<QMBattleWeaponGrenadeExplosionCalculator>();
        blast->explosionCalculate(ability, target->model->position() + Vector3{0, 0, reach * 0.8});
        EXPECT_LT(target->hp, before);
        EXPECT_GT(target->hp, 0);
        // These go off at the target's own position; with three in a row the check does not rest
        // on a single one being deadly.
        for (int i = 0; i < 3; ++i) blast->explosionCalculate(ability, target->model->position());
        EXPECT_LE(target->hp, 0);
    }
}

TEST(RobotBattle, TheyKillEachOtherAndComeBack) {
    // Seeded before the battle is built, so that its setup draws from the same sequence as the
    // fight.
    Random::seed(7);
    SampleBattle battle;
    // They get the bids 2 to 6, so the loops from 1 to 6 cover the local player too.
    for (int32_t team : {1, 1, 2, 2, 2}) battle.join(team);
    battle.playRobots();
    battle.step(20 * 75);

    int32_t killed = 0, died = 0;
    for (int32_t bid = 1; bid <= 6; ++bid) killed += kills(bid), died += deaths(bid);
    EXPECT_GT(killed, 3);
    int32_t fed = 0, byOneself = 0;
    // Where killer and dead are the same, it is a death but not a kill: 5 texts with one such
    // among them would mean 4 kills and 5 deaths.
    for (const auto& kill : battle.told<AppendKillTextData>()) ++(kill->killer == kill->dead ? byOneself : fed);
    EXPECT_EQ(fed, killed);
    EXPECT_EQ(died, killed + byOneself);
    const auto score = battle.told<UpdateScoreBoardData>().back();
    // The room starts with 13 kills for team 1 and 7 for team 2; deaths by one's own hand add
    // nothing to the score.
    EXPECT_EQ(score->kill1 + score->kill2, 13 + 7 + killed);

    int32_t mostKills = 0;
    for (int32_t bid = 1; bid <= 6; ++bid) mostKills = std::max(mostKills, kills(bid));
    const std::string ace = battle.told<ModeStatusData>().back()->curAceBId;
    // Compares numbers of kills, not bids, as several players may share the highest number.
    EXPECT_EQ(kills(toInt32(ace)), mostKills);

    battle.step(20 * 6); // whoever lay dead stands again, if nobody was quicker
    int32_t alive = 0;
    for (int32_t bid = 1; bid <= 6; ++bid) alive += SampleBattle::player(bid)->character()->hp > 0;
    EXPECT_GE(alive, 3);
}

TEST(RobotBattle, PelletsAddUpAndKillOnce) {
    SampleBattle battle;
    battle.join(2);
    battle.playRobots();
    battle.step();
    const auto shoot = [](int32_t pellets) {
        const Ref<BulletHit> shot = make<BulletHit>();
        shot->fID = SampleBattle::LOCAL;
        for (int32_t i = 0; i < pellets; ++i) {
            const auto hit = make<HitOne>();
            hit->id = 2, hit->hiT = "cha", hit->wID = "101";
            hit->dmgHp = 30;
            // The robot's hp does not change until the handler runs, so the pellets of one shot
            // all name the same rest. Two pellets at 100 hp both say 70, yet 40 must remain: the
            // handler has to add up the damage instead of taking over the last hp.
            hit->hp = robot(2)->hp - hit->dmgHp;
            shot->hPR.push(hit);
        }
        // An invincible robot would not be harmed by the shot.
        robotPlayer(2)->setInvincible(false);
        QMRobotBattle::getInstance()->robotController->handleSetHitPropose(shot);
    };
    shoot(2);
    EXPECT_EQ(robot(2)->hp, 40);
    // The second pellet already uses up the 40 left, as 2 * 30 = 60; the other three must not
    // count as further kills.
    shoot(5);
    EXPECT_LE(robot(2)->hp, 0);
    EXPECT_EQ(kills(SampleBattle::LOCAL), 1);
    EXPECT_EQ(deaths(2), 1);
}

TEST(RobotBattle, AnyWeaponIsEnoughForALife) {
    // The order matters: SECOND_PACKAGE and NOTHING both lose package 1 through the >= below.
    enum Packed { PISTOL, NO_GUN, SECOND_PACKAGE, NOTHING };
    // A package 1 without weapons leads to 901, although package 2 is still there. Package 2 gets
    // its turn when package 1 is missing altogether, which gives 305.
    for (const auto& [packed, weapon] : {std::pair{PISTOL, 1}, {NO_GUN, 901}, {SECOND_PACKAGE, 305}, {NOTHING, 901}}) {
        SCOPED_TRACE(packed);
        SampleBattle battle;
        // The packages have to be changed before playRobots, which equips the players from them.
        HashMap<Ref<PackageVO>>& packages = battle.players.getValue("1")->packages;
        const Ref<PackageVO> package = packages.getValue("1");
        package->primaryWeapon = package->meleeWeapon = package->grenade = nullptr;
        if (packed == NO_GUN) package->secondaryWeapon = nullptr;
        if (packed >= SECOND_PACKAGE) packages.remove("1");
        if (packed == NOTHING) packages.remove("2");
        battle.playRobots();
        battle.step(5);
        const Ref<QMBattleWeapon>& held = SampleBattle::player(1)->character()->currentWeapon;
        ASSERT_TRUE(held);
        EXPECT_EQ(held->vo()->id, weapon);
    }
}

TEST(RobotBattle, WhoFallsOutOfTheMapComesBack) {
    SampleBattle battle;
    battle.playRobots();
    battle.step();
    const Ref<QMBattleCharacter> me = SampleBattle::player(SampleBattle::LOCAL)->character();
    // Far below the map, where one step is enough to make it a death. 70 steps, 3.5 s, later the
    // same character object lives again and has been moved back up.
    me->model->z = -15100;
    battle.step();
    EXPECT_LE(me->hp, 0);
    EXPECT_EQ(deaths(SampleBattle::LOCAL), 1);
    battle.step(70);
    EXPECT_GT(me->hp, 0);
    EXPECT_GT(me->model->z, -100);
}

TEST(RobotBattle, EndsWhenItsTimeIsOver) {
    SampleBattle battle;
    // In seconds, hence the 20 * 62 steps. Being just over 60, it lets the tip for the last minute
    // come during the battle.
    battle.room->mode->totalTime = 62;
    battle.room->mode->winRule = ""; // no number of kills
    battle.playRobots();
    battle.step(20 * 62 + 1);
    EXPECT_EQ(battle.told<AddBattleEndTipData>().size(), 1u); // the last minute
    ASSERT_EQ(battle.told<ShowEndAnimData>().size(), 1u);
    EXPECT_EQ(battle.told<ShowEndAnimData>()[0]->resultFlag, 1);
    EXPECT_TRUE(battle.told<RobotBattleOverData>().empty()) << "the animation runs";
    // RobotBattleOverData waits for the end animation, and these 5 s are enough for it.
    battle.step(100);
    EXPECT_FALSE(battle.told<RobotBattleOverData>().empty());
}

TEST(RobotBattle, IsWonOrLostByKills) {
    for (const int32_t winner : {1, 2}) {
        SampleBattle battle;
        battle.room->mode->winTarget = 14;
        battle.playRobots();
        // Counts from the team's score at the start up to the target of 14, so team 1 needs one
        // kill and team 2 seven. The battle must still be going on before each of them, so it is
        // the last kill that decides.
        for (int32_t kills = winner == 1 ? 13 : 7; kills < 14; ++kills) {
            battle.step();
            EXPECT_TRUE(battle.told<ShowEndAnimData>().empty());
            SampleBattle::mode().handleKill(winner);
        }
        battle.step();
        ASSERT_EQ(battle.told<ShowEndAnimData>().size(), 1u);
        EXPECT_EQ(battle.told<ShowEndAnimData>()[0]->resultFlag,
                  winner == 1 ? BattleResultVo::WIN : BattleResultVo::LOSE);
    }
}

TEST(RobotAttack, ChancesFallWithTheDistance) {
    struct Case {
        double distance;
        int32_t headBand, bodyBand;
        double head, body;
    };
    // In the first body band the chance falls to 0.6 - 199 * 0.001 = 0.401, but the next band
    // starts higher, with 0.45 at 200. Head and body have borders of their own: at 200 their bands
    // are 0 and 1. At 3000 the band is -1 and both chances are 0.
    const Case cases[] = {{0, 0, 0, 0, 0.6},        {199, 0, 0, 0, 0.401},  {200, 0, 1, 0, 0.45},
                          {300, 1, 1, 0.1, 0.4},    {500, 2, 2, 0.05, 0.3}, {1000, 3, 3, 0.01, 0.2},
                          {2999, 3, 3, 0.001, 0.1}, {3000, -1, -1, 0, 0}};
    using Attack = QMBattleBotAttack;
    for (const Case& one : cases) {
        SCOPED_TRACE(one.distance);
        EXPECT_EQ(Attack::disToIndexA(one.distance), one.headBand);
        EXPECT_EQ(Attack::disToIndexB(one.distance), one.bodyBand);
        EXPECT_NEAR(Attack::baotouRateCal(one.headBand, one.distance), one.head, 0.001);
        EXPECT_NEAR(Attack::bodyRateCal(one.bodyBand, one.distance), one.body, 0.001);
    }
}

TEST(RobotTurn, TakesTheShorterWay) {
    struct Case {
        // `ticks` is the angle divided by the 18 degrees of one tick, not yet rounded.
        double from, to, ticks, first; // heading after one tick
    };
    // From 0 to 190 the shorter way is 170 backwards, so the first tick gives -18. On the way the
    // heading may leave the range from 0 to 360: from 350 to 10 it passes 368.
    for (const Case& one : {Case{0, 170, 170 / 18.0, 18},
                            {0, 190, 170 / 18.0, -18},
                            {350, 10, 20 / 18.0, 368},
                            {10, 350, 20 / 18.0, -8},
                            {90, 90, 0, 90}}) {
        SCOPED_TRACE(toText(one.from) + " to " + toText(one.to));
        QMBattleBotTurn turn;
        turn.plan(one.from, one.to);
        double heading = one.from, ticks = 0;
        const bool there = turn.update(1, heading);
        EXPECT_DOUBLE_EQ(heading, one.first);
        if (there) continue;
        // One update is already done, so `ticks` ends as the number of full steps before the one
        // that arrives: for 170 / 18 = 9.4 these are 9, or 162 degrees, and the tenth update turns
        // the remaining 8.
        for (ticks = 1; !turn.update(1, heading); ++ticks) {}
        EXPECT_EQ(ticks, std::floor(one.ticks));
        // The goal is met exactly and as it was given: from 350 the heading ends at 10, not at
        // 370.
        EXPECT_EQ(heading, one.to);
    }
    QMBattleBotTurn nowhere;
    // A goal that is not a number must not start a turn.
    nowhere.plan(0, NAN);
    EXPECT_FALSE(nowhere.isTurning());
}
