/*
 * Feeds short plan texts to readPlan and checks what comes out: the feet of blocks, surfaces
 * sounded with rays, the messages of faults and the light baked from a plan. A test hands its text
 * to planOf, which writes it to a file and reads it back. From there feetOf gives rounded
 * positions in the order of the blocks, while treeOf gathers the blocks for rays. Files that a
 * plan includes lie in the same folder and have to be written before planOf is called. The
 * expected numbers follow from the texts by simple geometry, so a change to the format shows up
 * here as moved feet or shifted openings.
 */
#include "tools/models/Plan.h"

#include "platform/core/Errors.h"

#include <gmock/gmock.h>

#include <cmath>
#include <fstream>

using namespace testing;

namespace {

/// A plan of one part, read from a file.
Plan planOf(const std::string& text) {
    // Each call overwrites the same file, so a plan has to be read completely before the next one
    // is written.
    const std::filesystem::path file = std::filesystem::path(TempDir()) / "plan.txt";
    std::ofstream(file) << "part ground\n" << text;
    return readPlan(file, "part");
}

/// The middles of the feet of all blocks, to whole numbers.
std::vector<std::array<int, 3>> feetOf(const Plan& plan) {
    // Only the first part is looked at, and the order of its blocks is kept, as the tests compare
    // copies and mirror images in sequence. The height is the lowest point of the bounds, not the
    // middle.
    std::vector<std::array<int, 3>> feet;
    for (const Block& block : plan.parts.at(0).blocks) {
        const Vector3 middle = block.bounds().centre();
        feet.push_back(
            {int(std::lround(middle.x)), int(std::lround(middle.y)), int(std::lround(block.bounds().low.z))});
    }
    return feet;
}

// The pointers lead into the plan's own blocks, so callers keep the plan in a variable for as long
// as they use the tree.
BlockTree treeOf(const Plan& plan) {
    std::vector<const Block*> blocks;
    for (const Block& block : plan.parts.at(0).blocks) blocks.push_back(&block);
    return BlockTree(blocks);
}

} // namespace

TEST(Plan, landPassesSmoothlyThroughItsHeightsAndStaysLevelBesideHills) {
    // Four columns over a length of 900 stand 300 apart, at x = -450, -150, 150 and 450; three
    // rows over 600 stand at y = -300, 0 and 300. The 10 of the land's own position is added to
    // each height, so the 100 in the middle row becomes 110 at x = 150.
    const Plan plan = planOf("  land 0 0 10  900 600\n"
                             "    0 0   0  0\n"
                             "    0 0 100 50\n"
                             "    0 0   0  0\n");
    const Land& land = *plan.lands.at(0);
    EXPECT_NEAR(*land.heightAt({150, 0}), 110, 1e-9);
    EXPECT_NEAR(*land.heightAt({450, 0}), 60, 1e-9);
    EXPECT_NEAR(*land.heightAt({150, 300}), 10, 1e-9);
    // x = -300 lies midway between two columns of zeros. A curve that swings past its points would
    // sink below 10 here, just before it climbs to the hill.
    for (double y = -300; y <= 300; y += 20)
        EXPECT_NEAR(*land.heightAt({-300, y}), 10, 1e-9) << "a dip before the hill";
    // Between the columns at -150 and 150 the land may only rise, without a bump on the way.
    for (double x = -150; x < 150; x += 10) EXPECT_LE(*land.heightAt({x, 0}), *land.heightAt({x + 10, 0})) << x;
    // The land ends at x = 450. Beyond it there is no height at all, rather than that of the edge.
    EXPECT_FALSE(land.heightAt({451, 0}));

    const BlockTree ground = treeOf(plan);
    // A ray sent straight down from 1000 travels 1000 minus the height of the ground, so this
    // compares the blocks that were built with the formula behind heightAt.
    for (double x = -440; x < 450; x += 37)
        for (double y = -290; y < 300; y += 31)
            EXPECT_NEAR(1000 - ground.distance({x, y, 1000}, {0, 0, -1}), *land.heightAt({x, y}), 1e-6)
                << x << " " << y;
    // Ground at height 10 is met after 990. A ray that slipped through a seam between two pieces
    // would not stop before 1000.
    for (double x = -400; x < 450; x += 50) // also where its pieces meet
        for (double y = -250; y < 300; y += 50)
            EXPECT_LT(ground.distance({x, y, 1000}, {0, 0, -1}), 1000) << x << " " << y;
}

TEST(Plan, repeatedThingsFollowTheHeightOfTheLand) {
    // The land climbs from 0 at x = -300 to 100 at x = 300, and `~-10` means ten below it. The two
    // copies stand at -300 and 0, their images at 300 and 0, and each takes the height of its own
    // place: 0 - 10 = -10, 50 - 10 = 40 and 100 - 10 = 90. The image that falls on its original is
    // kept, hence four feet.
    const Plan plan = planOf("  land 0 0 0  600 600\n"
                             "    0 100\n"
                             "    0 100\n"
                             "part posts\n"
                             "  box -300 0 ~-10  20 20 200 repeat=2,300,0,0 mirror=x\n");
    // The posts are the second part, and feetOf reads only the first, so they get a plan of their
    // own.
    const Plan posts{{plan.parts.at(1)}, {}, {}};
    EXPECT_THAT(feetOf(posts), ElementsAre(std::array{-300, 0, -10}, std::array{0, 0, 40}, std::array{300, 0, 90},
                                           std::array{0, 0, 40}));
}

TEST(Plan, includedFilesJoinThePartsOfThePlan) {
    std::ofstream(std::filesystem::path(TempDir()) / "post.txt")
        << "part ground\n  box 10 0 5  4 4 20\npart caps\n  box 10 0 25  6 6 2\n";
    // The first inclusion doubles the post's place from (10, 0, 5) to (20, 0, 10), turns it by 90
    // degrees to (0, 20, 10) and only then moves it to (100, 70, 10). The image in y follows at
    // (100, -70, 10).
    const Plan plan = planOf("  box 0 0 0  4 4 4\n"
                             "with post 100 50 0 turn=90 size=2 mirror=y\n"
                             "with post mirror=xy\n");
    // Blocks of the included `ground` join the part of that name already there, and only `caps` is
    // new. In the feet below, `mirror=xy` adds one image flipped in both axes, not one for each
    // axis.
    ASSERT_EQ(plan.parts.size(), 2u);
    EXPECT_THAT(feetOf(plan), ElementsAre(std::array{0, 0, 0}, std::array{100, 70, 10}, std::array{100, -70, 10},
                                          std::array{10, 0, 5}, std::array{-10, 0, 5}));
}

TEST(Plan, aRingArrangesThingsRoundTheCentre) {
    // Three copies, 90 degrees apart, starting at -90: the place (100, 0) goes to (0, -100), (100,
    // 0) and (0, 100).
    EXPECT_THAT(feetOf(planOf("  box 100 0 5  40 4 4 ring=3,90,-90\n")),
                ElementsAre(std::array{0, -100, 5}, std::array{100, 0, 5}, std::array{0, 100, 5}));
    const Plan mirrored = planOf("  box 100 0 0  40 4 4 ring=1,0,90 mirror=y\n");
    EXPECT_THAT(feetOf(mirrored), ElementsAre(std::array{0, 100, 0}, std::array{0, -100, 0}));
    // The box is 40 long and turns with the ring, so its image reaches from y = -120 to -80. Had
    // it kept its direction, its width of 4 would end at -98.
    EXPECT_NEAR(mirrored.parts.at(0).blocks.at(1).bounds().high.y, -80, 1e-6) << "its length points to the middle";
}

TEST(Plan, mirroredThingsHaveMirroredTurnsAndSlopes) {
    // `foot` is where the image stands. The signs of its coordinates tell which axes are flipped.
    for (const auto& [axes, foot] : {std::pair{"x", Vector3{-300, 100}}, {"y", {300, -100}}, {"xy", {-300, -100}}}) {
        const Plan plan = planOf(std::string("  ramp 300 100 0  80 200 100 turn=30 mirror=") + axes + "\n");
        const Block &one = plan.parts.at(0).blocks.at(0), &other = plan.parts.at(0).blocks.at(1);
        // copysign gives -1 for a flipped axis and 1 for the other. The height stays, so a ray
        // straight down needs no mirrored direction.
        const auto image = [&](const Vector3& p) {
            return Vector3{std::copysign(1, foot.x) * p.x, std::copysign(1, foot.y) * p.y, p.z};
        };
        // The ramp's corners lie about 108 from its middle, and the points reach up to 120 to each
        // side. Some rays therefore pass beside it, and there the image must be missed as well.
        for (double x = 180; x < 420; x += 23)
            for (double y = -20; y < 220; y += 19) {
                const double height = one.distance({x, y, 500}, {0, 0, -1});
                const double across = other.distance(image({x, y, 500}), {0, 0, -1});
                // Equality is tried first because the difference of two infinite distances is NaN,
                // which is never below the bound.
                EXPECT_TRUE(height == across || std::abs(height - across) < 1e-6) << axes << " " << x << " " << y;
            }
    }
}

TEST(Plan, reflectionsInPuddlesAreUpsideDown) {
    // The ramp stands from 40 to 140, so its image hangs from -40 to -140 with the slope on its
    // underside.
    const Plan plan = planOf("  ramp 300 100 40  80 200 100 turn=30 mirror=z\n");
    const Block &one = plan.parts.at(0).blocks.at(0), &other = plan.parts.at(0).blocks.at(1);
    for (double x = 280; x < 330; x += 13)
        for (double y = 70; y < 140; y += 19) {
            // From 500 below, looking up, the image has to appear just as far away as the ramp
            // does from 500 above, looking down.
            const double depth = other.distance({x, y, -500}, {0, 0, 1});
            EXPECT_NEAR(one.distance({x, y, 500}, {0, 0, -1}), depth, 1e-6) << x << " " << y;
        }
    // A face's down direction has to flip with its corners, or whatever is laid along it would
    // stay upright in the reflection.
    EXPECT_LT(one.faces().at(1).down().z, 0);
    EXPECT_GT(other.faces().at(1).down().z, 0);
}

TEST(Plan, wallsAreOpenWhereTheirDoorsAndWindowsAre) {
    const Plan plan = planOf("  wall 100 0 10  800 20 290 window 200 100 200 80 door -100\n");
    const BlockTree wall = treeOf(plan);
    // Sends a ray across the wall, with x and z counted from the wall's own place at (100, 0, 10).
    const auto isOpen = [&](double x, double z) { return wall.isFree({100 + x, -50, 10 + z}, {0, 1, 0}); };
    // The points lie just inside and just outside the edges. The window `200 100 200 80` is open
    // from 80 to 200 above the wall's foot: its third number is the top, since a height of 200
    // above the sill would leave 205 open.
    for (const auto& [x, z, open] : {std::tuple{-174, 5, true},
                                     {-26, 205, true},
                                     {-100, 215, false},
                                     {-180, 5, false},
                                     {-20, 5, false},
                                     {152, 85, true},
                                     {248, 195, true},
                                     {200, 75, false},
                                     {200, 205, false},
                                     {-395, 285, false},
                                     {395, 5, false}})
        EXPECT_EQ(isOpen(x, z), open) << x << " " << z;
}

TEST(Plan, archesAreRoundAndCutOffAtTheWallsEnd) {
    // The first arch is 200 wide and 300 high, so its round part has a radius of 100 and begins at
    // 200. At x = -290, 90 from its middle, it reaches 200 + sqrt(100² - 90²), about 244: 195 is
    // open and 290 is not. The second would run to x = 450, but the wall ends at 400, and nothing
    // may stick out there.
    const Plan plan = planOf("  wall 0 0 0  800 20 400 arch -200 200 300 arch 350 200 300\n");
    const BlockTree wall = treeOf(plan);
    for (const auto& [x, z, open] : {std::tuple{-290, 5, true},
                                     {-290, 195, true},
                                     {-290, 290, false},
                                     {-200, 290, true},
                                     {-200, 310, false},
                                     {0, 5, false},
                                     {260, 290, false},
                                     {350, 290, true},
                                     {380, 395, false},
                                     {405, 395, true}})
        EXPECT_EQ(wall.isFree({double(x), -50, double(z)}, {0, 1, 0}), open) << x << " " << z;
}

TEST(Plan, roundThingsWithAWallAreHollow) {
    // The outer radius shrinks from 100 at the foot to 60 at the top, the inner one from 80 to 40.
    // Seen from above, 25 from the middle is open, 55 meets the rim, 90 meets the sloping outside
    // and 105 passes by.
    const Plan plan = planOf("  round 100 0 0  100 400 wall=20 top=60\n");
    const BlockTree chimney = treeOf(plan);
    for (const auto& [x, open] : {std::pair{100, true}, {125, true}, {155, false}, {190, false}, {205, true}})
        EXPECT_EQ(chimney.isFree({double(x), 3, 500}, {0, 0, -1}), open) << x;
    // From within the hollow a ray must meet the wall too, so its inner side has to be there.
    EXPECT_FALSE(chimney.isFree({100, 3, 200}, {1, 0, 0}));
}

TEST(Plan, turningALeaningThingTurnsItsLean) {
    // A lean of 30 degrees carries the top of a 200 high box 100 sideways, which puts the middle
    // of its bounds at 50, and the tilted base of 20 dips by 10 × sin 30° = 5. The turn takes that
    // lean from x to y; a box turned before leaning would stand at (50, 0).
    EXPECT_THAT(feetOf(planOf("  box 0 0 0  20 20 200 lean=30 turn=90 mirror=y\n")),
                ElementsAre(std::array{0, 50, -5}, std::array{0, -50, -5}));
}

TEST(Plan, faultsNameTheirLine) {
    // Its only surface is steel, which lets the case of `with half` below name a surface that
    // isn't there.
    std::ofstream(std::filesystem::path(TempDir()) / "half.txt") << "part post of=steel\n  box 0 0 0  9 9 9\n";
    // A short row is blamed on its own line, 4, but a missing row on the line of the land, 2. The
    // door at 150 reaches at least 74 to each side, past the wall's end at 200. A misspelt word
    // after `with` is taken for the replacement of a surface, so its message differs from that for
    // a box.
    for (const auto& [text, fault] : {std::pair{"  land 0 0 0  9 9\n    1 2\n    1\n", "plan.txt:4: "},
                                      {"  land 0 0 0  9 9\n    1 2\n", "plan.txt:2: "},
                                      {"  wall 0 0 0  400 20 290 door 150\n", "plan.txt:2: an opening"},
                                      {"  wall 0 0 0  400 20 290 gate 0\n", "plan.txt:2: door"},
                                      {"  box 0 0 ~  9 9 9\n", "plan.txt:2: no land"},
                                      {"part wall_terrace\n", "plan.txt:2: \"_t\" within a name"},
                                      {"  box 0 0 0  9 9 9 trun=45\n", "plan.txt:2: nobody knows the word trun=45"},
                                      {"  box 0 0 0  9 9 9 sides=8\n", "plan.txt:2: nobody knows the word sides=8"},
                                      {"  round 0 0 0  9 9 9\n", "plan.txt:2: nobody knows the word 9"},
                                      {"part pipe plane\n", "plan.txt:2: nobody knows the word plane"},
                                      {"part pipe unit=9\n", "plan.txt:2: nobody knows the word unit=9"},
                                      {"with half 0 0 0 trun=45\n", "plan.txt:2: nothing in half.txt is made of trun"},
                                      {"  box 0 0 0  9 9 9 mirror=up\n", "plan.txt:2: "}})
        EXPECT_THAT([&] { planOf(text); }, ThrowsMessage<FormatError>(HasSubstr(fault))) << text;
}

TEST(Light, fallsFromTheSunAndFromLampsInRange) {
    // The screen stands at x = 100, 300 high, between the lamp at x = 0 and the side from which
    // the sun shines at 45 degrees. The lamp hangs 200 above the ground and reaches 400.
    const Plan plan = planOf("  box 0 0 -10  1000 1000 10\n"
                             "part screen\n"
                             "  box 100 0 0  10 400 300\n"
                             "part lamp shines=400\n"
                             "  box 0 0 200  20 20 10\n");
    const PlanPart &ground = plan.parts.at(0), &lamp = plan.parts.at(2);
    // The part didn't ask to be plain: shining makes it so.
    EXPECT_TRUE(lamp.isPlain);
    const LightLayout layout(ground.faces(), 20);
    const Block* screen = &plan.parts.at(1).blocks.at(0);
    // Only the screen is handed over as an obstacle, so neither the lamp's own box nor the ground
    // can throw a shadow.
    const BakedLight light = bakeLight(layout, ground.faces(), {BlockTree({screen}), {{screen, Ink::of(0xFF0000)}}},
                                       {{&lamp.blocks, lamp.shines}}, {1000, 0, 1000});
    size_t top = 0;
    while (ground.faces().at(top)->normal.z < 0.9) ++top;
    // By the corners of the ground's top, of which 0 and 2 lie across.
    const auto at = [&](const auto& lit, double x, double y) {
        const auto &from = layout.corners.at(top).at(0), &to = layout.corners.at(top).at(2);
        // The ground is 1000 wide around the origin, so x = 200 lies 0.7 of the way from the one
        // corner to the other. This holds whichever way the corners run.
        const double u = from.first + (x / 1000 + 0.5) * (to.first - from.first);
        const double v = from.second + (y / 1000 + 0.5) * (to.second - from.second);
        // Row and column are each cut to whole numbers before they are combined. A fraction left
        // in the row would be multiplied by the width and shift the column.
        return lit.at(static_cast<size_t>(v * layout.height) * static_cast<size_t>(layout.width) +
                      static_cast<size_t>(u * layout.width));
    };
    const std::vector<float>& near = light.lamps.at(0);
    EXPECT_GT(at(near, 0, 0), 0.5);
    EXPECT_LT(at(near, -200, 0), at(near, 0, 0));
    EXPECT_GT(at(near, -200, 0), 0);
    // The line from the lamp to this point passes x = 100 at a height of 100, well below the
    // screen's top.
    EXPECT_EQ(at(near, 200, 0), 0) << "behind the screen";
    // The way from the lamp is sqrt(450² + 200²), about 492, which is more than its 400.
    EXPECT_EQ(at(near, -450, 0), 0) << "too far";
    EXPECT_GT(at(light.sun, 200, 0), 0.5);
    // Towards the sun the line rises as fast as it runs, so it meets the screen at a height of
    // 200.
    EXPECT_EQ(at(light.sun, -100, 0), 0) << "in the screen's shadow";
    EXPECT_GT(at(light.glow, 140, 0).r, 0.1) << "before the screen, which is red";
    EXPECT_EQ(at(light.glow, 140, 0).g, 0);
    // The lamp does shine on this side of the screen, so the glow comes from sunlight alone.
    EXPECT_EQ(at(light.glow, 60, 0).r, 0) << "on its dark side";
}

TEST(Plan, hiddenFacesAreLeftOut) {
    Plan plan = planOf("  box 0 0 -60  1000 1000 60\n"
                       "  box 0 0 0  100 100 100\n"       // stands on it
                       "  box 0 0 100  60 60 20\n"        // and on that
                       "  box 0 0 20  50 50 50\n"         // inside
                       "  box 300 0 -30  100 100 100\n"); // half sunk
    // A face goes only when it is covered completely. The ground keeps its top although boxes
    // stand on it, and the sunk box loses its bottom but keeps sides that are partly buried.
    plan.hideInnerFaces();
    std::vector<long> seen;
    for (const Block& block : plan.parts.at(0).blocks)
        seen.push_back(std::ranges::count_if(block.faces(), &Block::Face::isSeen));
    EXPECT_THAT(seen, ElementsAre(6, 5, 5, 0, 5));
}

TEST(Plan, includedThingsCanReplaceTheirSurfaces) {
    const std::filesystem::path folder = TempDir();
    // Two parts with surfaces of their own: the tests below replace `paint` and leave `tyre`
    // alone.
    std::ofstream(folder / "coach.txt") << "part coach_doors_t of=paint plain\n  box 0 0 0  10 10 10\n"
                                           "part wheels of=tyre\n  box 0 0 0  10 10 10\n";
    std::ofstream(folder / "cab.txt") << "with coach paint=yellow\n";
    // The last line replaces twice: cab.txt turns paint into yellow, and the plan turns that
    // yellow into blue. A replaced part gets a name of its own, with the new surface put before
    // the first underscore so that the ending `_doors_t` survives. The wheels aren't replaced, so
    // all three inclusions share one part with three blocks.
    const Plan plan = planOf("with coach 0 0 0\nwith cab 50 0 0\nwith cab 90 0 0 yellow=blue\n");
    std::map<std::string, std::pair<std::string, size_t>> parts; // what each is made of, and how many blocks it has
    for (const PlanPart& part : plan.parts) parts[part.name] = {part.role, part.blocks.size()};
    EXPECT_THAT(parts,
                UnorderedElementsAre(Pair("ground", Pair("ground", 0)), Pair("coach_doors_t", Pair("paint", 1)),
                                     Pair("coachyellow_doors_t", Pair("yellow", 1)),
                                     Pair("coachblue_doors_t", Pair("blue", 1)), Pair("wheels", Pair("tyre", 3))));
}
