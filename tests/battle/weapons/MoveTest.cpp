/*
 * Walks, jumps, squats and falls with the local character and compares where he ends up with what
 * the obstacles allow. Most cases build a few blocks, put him before them with stand() and press
 * keys with hold(), which leaves the key down until release() or turn(false). The cases of Site
 * run on the maps instead, each with a battle of its own. Distances are measured over counted
 * steps, so a change of speed, gravity or step length shows up here first.
 */
#include "tests/battle/weapons/Yard.h"

#include <functional>
#include <random>

namespace qm {
namespace {

struct Move : Yard {};

TEST_F(Move, runsAtItsSpeedWhereverItLooks) {
    for (const auto& [keys, pitch] : {std::pair{"forward", -90}, {"forward", -30}, {"forward leftward", -90}}) {
        stand({0, 0, 0}, 90, pitch);
        // Two keys at once must give no more speed than one, though each alone would move him.
        for (const std::string& key : split(keys, " ")) man().turn(true, key);
        // Leaves out the start, so that only steady running is measured.
        battle.step(10);
        const Vector3 from = place();
        battle.step(20);
        // Looking up or down must not shorten the way over the ground, hence the same length for
        // each pitch.
        EXPECT_NEAR((place() - from).length(), 20 * man().speed(), 2) << keys << pitch;
        for (const std::string& key : split(keys, " ")) man().turn(false, key);
        battle.step(10);
    }
    EXPECT_FALSE(man().isMoving());
}

TEST_F(Move, jumpsOnceForAKeyAndOverABarrier) {
    build({{"barrier", {200, -300, 0}, {220, 300, 80}}});
    hold("forward", 30);
    EXPECT_LT(place().x, 200); // not without a jump
    // The key stays down for all 60 steps, while forward is still held too; a single landing shows
    // that holding it does not jump again.
    man().turn(true, "jump");
    double highest = 0;
    int landings = 0;
    for (int i = 0; i < 60; ++i) {
        // A landing is a step that begins above 1 and ends below it, so standing on the barrier,
        // 80 high, does not count.
        const bool inTheAir = place().z > 1;
        battle.step();
        EXPECT_GE(place().z, 0);
        highest = std::max(highest, place().z);
        if (inTheAir && place().z < 1) ++landings;
    }
    EXPECT_GT(highest, 60);
    EXPECT_LT(highest, 120);
    EXPECT_EQ(landings, 1);
    EXPECT_GT(place().x, 300);
    EXPECT_TRUE(hits().empty());
}

TEST_F(Move, keepsItsSpeedInAJump) {
    hold("forward", 20);
    man().turn(true, "jump");
    // The step of the take-off is left out of the measured way.
    battle.step();
    const double from = place().x;
    battle.step(6);
    EXPECT_GT(place().z, 10);
    EXPECT_NEAR(place().x - from, 6 * man().speed(), 2);
}

TEST_F(Move, newLifeEndsSlowWalkingAndSquatting) {
    const double usual = man().speed();
    for (const char* key : {"slow", "squat", "jump"}) man().turn(true, key);
    battle.step(3);
    EXPECT_LT(man().speed(), usual * 0.8);
    const auto fall = make<HitOne>();
    fall->wID = "zisha";
    SampleBattle::controller().localPlayer->hitByPlayer(fall, SampleBattle::controller().localPlayer->xid());
    // Let go while he is dead: the next life must not go on with what was pressed in the last one.
    for (const char* key : {"slow", "squat", "jump"}) man().turn(false, key);
    battle.step(20);
    stand({0, 0, 0});
    // Compared without a margin, so a slowdown that is divided out again with a visible error
    // would fail.
    EXPECT_DOUBLE_EQ(man().speed(), usual);
    EXPECT_FALSE(man().isSquatingDown());
    hold("jump", 3);
    EXPECT_GT(place().z, 10);
}

TEST_F(Move, standsUpWhereThereIsRoom) {
    build({{"roof", {100, -200, 160}, {400, 200, 180}}});
    // Squatting comes first, since the roof hangs at 160 and he has to get below it.
    hold("squat", 5);
    hold("forward", 35);
    // He must be under the roof, which spans 100 to 400, or the check after the key is released
    // would prove nothing.
    ASSERT_GT(place().x, 140);
    ASSERT_LT(place().x, 400);
    man().turn(false, "forward");
    man().turn(false, "squat");
    battle.step(20);
    EXPECT_TRUE(man().isSquatingDown());
    // The squat key is not touched again: he rises by himself once he is past the roof's end.
    hold("forward", 60);
    EXPECT_GT(place().x, 450);
    EXPECT_FALSE(man().isSquatingDown());
}

TEST_F(Move, standsUpWhereItHasStood) {
    const std::pair<const char*, Block> places[] = {
        {"before a container that lies on another", {"above", {200, -200, 135}, {400, 200, 270}}},
        {"below a banner at the wall", {"banner", {232, -200, 150}, {240, 200, 400}}},
        {"below a low roof", {"roof", {100, -200, 175}, {400, 200, 200}}},
    };
    for (const auto& [name, block] : places) {
        // The wall stops him at nearly the same place each time; only the block overhead differs,
        // with its underside at 135, 150 or 175.
        build({{"wall", {240, -400, 0}, {260, 400, 400}}, block});
        stand({0, 0, 0});
        hold("forward", 40);
        ASSERT_GT(place().x, 150) << name;
        release("forward", 10);
        hold("squat", 5);
        release("squat", 1);
        // He walked here upright, so there is room for him, and one step after the key goes up he
        // must no longer count as squatting.
        EXPECT_FALSE(man().isSquatingDown()) << name << place().x;
    }
}

TEST_F(Move, neverHangsOnLeaningRocks) {
    for (const double lean : {16.0, 10.0, 0.0, -10.0}) {
        SCOPED_TRACE(lean);
        // Reaches from 300 below the ground to 600 above it, so its edges stay out of his way
        // however it leans.
        build({{"rock", {240, -400, -300}, {600, 400, 600}, lean}});
        stand({0, 0, 0});
        hold("forward", 70);
        for (int i = 0; i < 20; ++i) {
            battle.step();
            EXPECT_LT(place().z, 2) << "nor does he hop";
        }
        hold("jump", 3);
        EXPECT_GT(place().z, 10) << "with the rock before him";
        // Forward is still held, so he slides down while pushing against the rock, the case in
        // which he might stick.
        release("jump", 50);
        EXPECT_LT(place().z, 2);
        release("forward", 5);
        EXPECT_FALSE(man().isFalling);
        // A second jump works only if he counts as standing on the ground again.
        hold("jump", 3);
        EXPECT_GT(place().z, 10);
        release("jump", 20);
    }
}

TEST_F(Move, fallsPastNarrowLedges) {
    // Heights around the top of a jump. The ledge is only 4 deep, from 236 to 240, too little to
    // stand on.
    for (const double height : {60, 80, 100, 120}) {
        build({{"wall", {240, -400, 0}, {300, 400, 600}}, {"ledge", {236, -400, height}, {240, 400, height + 12}}});
        stand({0, 0, 0});
        hold("forward", 40);
        hold("jump", 3);
        release("jump", 80);
        EXPECT_LT(place().z, 2) << height;
        release("forward", 5);
    }
}

TEST_F(Move, continuesAfterAStopOnAnyStair) {
    std::vector<Block> steps;
    // The first block starts at 100 and is 20 high, the tenth at 370 and 200 high. All reach to
    // 900, so the higher ones lie over the lower.
    for (int i = 0; i < 10; ++i) steps.push_back({"step", {100.0 + 30 * i, -200, 0}, {900, 200, 20.0 * (i + 1)}});
    build(steps);
    stand({0, 0, 0});
    while (place().x < 450) {
        const double from = place().x;
        hold("forward", 4);
        release("forward", 10);
        // Also ends the loop if he is stuck, which would otherwise never reach 450.
        ASSERT_GT(place().x, from + 5) << "at " << place().z;
    }
    EXPECT_NEAR(place().z, 200, 1);
}

TEST_F(Move, onlyDeepFallsHarm) {
    for (const auto& [height, harms] : {std::pair{100, false}, {900, true}}) {
        // Clears the record, so that hits() tells of this fall alone.
        battle.forget();
        battle.bear(SampleBattle::LOCAL, {0, 0, 1.0 * height});
        battle.step(60);
        EXPECT_NEAR(place().z, 0, 0.1);
        const auto found = hits();
        ASSERT_EQ(found.size(), harms ? 1 : 0) << height;
        if (!harms) continue;
        EXPECT_EQ(found[0]->wID, "FallDead");
        EXPECT_EQ(found[0]->id, SampleBattle::LOCAL);
        EXPECT_GT(found[0]->dmgHp, 10);
    }
}

TEST_F(Move, isTheSameAtAnyFrameRate) {
    for (const double ticks : {2.0, 1.0, 1.0 / 3, 0.08}) {
        const auto play = [&](double length, const std::function<void()>& each) {
            // Covers the same time with fewer or more frames: a length of 20 takes 10 frames at
            // 2.0 and about 250 at 0.08.
            for (double time = 0; time < length; time += ticks) {
                // The clock follows at 50 a tick, so 2.0 advances it by 100 and 0.08 by 4; the
                // lower bound keeps it moving.
                battle.clock.advance(toInt32(std::max(ticks * 50, 1.0)));
                SampleBattle::battle().onEnterFrame(ticks);
                each();
            }
        };
        stand({0, 0, 0});
        double highest = 0;
        man().turn(true, "jump");
        play(20, [&] { highest = std::max(highest, place().z); });
        man().turn(false, "jump");
        EXPECT_GT(highest, 70) << ticks;
        EXPECT_LT(highest, 130) << ticks;
        EXPECT_NEAR(place().z, 0, 0.1) << ticks;
        EXPECT_TRUE(hits().empty()) << ticks;

        battle.bear(SampleBattle::LOCAL, {0, 0, 600});
        play(30, [] {});
        EXPECT_NEAR(place().z, 0, 0.1) << ticks;
        // Exactly one: short frames must not count the same landing twice, nor long ones miss it.
        EXPECT_EQ(hits().size(), 1) << ticks;
    }
}

TEST_F(Move, doesNotRunThroughOthersButCanStandOnThem) {
    battle.bear(ENEMY, {200, 25, 0}); // who faces -y: his middle is a little before him
    battle.step();
    hold("forward", 60);
    EXPECT_NEAR(place().x, 130, 5);
    man().turn(false, "forward");
    battle.bear(SampleBattle::LOCAL, {200, 0, 300});
    battle.step(40);
    // Standing on the other's head puts his feet as high as a man is tall, so his own height
    // serves as the measure.
    EXPECT_NEAR(place().z, man().getCurrentHeight(), 5);
}

/// Up a ladder and over its top, at every place that has one.
TEST(Site, hasLaddersThatCanBeClimbed) {
    struct Ladder {
        const char* map;
        Vector3 foot;
        double heading, top;
    };
    for (const Ladder& ladder :
         {Ladder{"gongdi", {-700, 900, 0}, 90, 520}, Ladder{"shamoxiaozhen", {1205, -480, 0}, -90, 320},
          Ladder{"jingjichang", {801, 373, 0}, -65, 402}}) {
        SCOPED_TRACE(ladder.map);
        SampleBattle battle("duikang", ladder.map);
        battle.playOnServer();
        battle.bear(SampleBattle::LOCAL, ladder.foot);
        QMBattleLocalCharacter& man = *SampleBattle::controller().localPlayer->localCharacter();
        // Sets the target along with the angle, or he would turn back towards the old one.
        man.rotateZ = man.targetRotationZ = ladder.heading;
        man.rotateX = man.targetRotationX = -30;
        battle.step(5);
        man.turn(true, "forward");
        double highest = 0;
        for (int i = 0; i < 70; ++i) {
            battle.step();
            highest = std::max(highest, man.model->z);
        }
        EXPECT_NEAR(highest, ladder.top, 5);
        // The sign turns the way along x into a way forward: with a negative heading, going from
        // 1205 to 1070 counts as 135.
        EXPECT_GT((man.model->x - ladder.foot.x) * (ladder.heading > 0 ? 1 : -1), 130); // past it
    }
}

TEST(Site, randomRunsAndJumpsNeverLeaveTheMap) {
    SampleBattle battle;
    battle.playOnServer();
    battle.bear(SampleBattle::LOCAL, {0, 700, 0});
    QMBattleLocalCharacter& man = *SampleBattle::controller().localPlayer->localCharacter();
    std::mt19937 engine(3);
    const auto within = [&](double low, double high) { return std::uniform_real_distribution(low, high)(engine); };
    double way = 0;
    for (int i = 0; i < 150; ++i) {
        // Each key is drawn anew every ten steps and may stay down over several rounds, so jumps,
        // squats and turns overlap.
        for (const auto& [action, often] :
             {std::pair{"forward", 0.8}, {"leftward", 0.2}, {"rightward", 0.2}, {"jump", 0.3}, {"squat", 0.1}})
            man.turn(within(0, 1) < often, action);
        if (i % 5 == 0) man.rotateZ = man.targetRotationZ = within(0, 360);
        const Vector3 from = man.model->position();
        battle.step(10);
        const Vector3 to = man.model->position();
        // Summed up so that the test cannot pass with a character who is stuck in one place.
        way += (to - from).length();
        ASSERT_LT(std::max(std::abs(to.x), std::abs(to.y)), 1920);
        ASSERT_GT(to.z, -60); // squatting lowers the view
    }
    EXPECT_GT(way, 5000);
}

} // namespace
} // namespace qm
