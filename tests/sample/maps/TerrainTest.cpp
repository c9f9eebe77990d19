/*
 * Checks for each map in MAPS that Terrain leads walkers to births, bomb sites and supplies, and
 * that real players can follow them. Map::walk moves a point by Terrain's next and step and stores
 * long straight pieces of its way in steps. Runner then replays these pieces in a battle with the
 * client's physics, holding W alone, and also tries the ladders found in the map's models. The
 * checks that walk must therefore run before playersGetWhereResidentsDo, which would otherwise
 * have no pieces to replay. A last test covers a Terrain without a map.
 */
#include "sample/battle/Terrain.h"
#include "battle/logic/mode/QMBattleSurvivalMode.h"
#include "config/ChallengeConfig.h"
#include "config/MapConfig.h"
#include "config/ModeConfig.h"
#include "config/RoomConfig.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Mesh.h"
#include "platform/scene/parsers/ModelParser.h"
#include "platform/services/Random.h"
#include "sample/Catalogue.h"
#include "tests/battle/SampleBattle.h"
#include "tests/maps.h"

#include <gmock/gmock.h>

namespace qm::sample {
namespace {

constexpr double STRIDE = 3 * Terrain::PACE; // of who walks, each 200 ms

/// What stands on the way, to the eye and to a body.
const struct {
    const char *map, *what;
    Vector3 from, to;
    // isSeen is held against isFree, and isReached against whether a single step ends within 5
    // units of the goal. A window is seen through but not passed.
    bool isSeen, isReached;
} obstacles[] = {
    {"gongdi", "the wall round it", {-1800, 0, 0}, {-2200, 0, 0}, false, false},
    {"gongdi", "a screen", {1420, 415, 0}, {1160, 415, 0}, false, false},
    {"gongdi", "past its end", {1420, 800, 0}, {1160, 800, 0}, true, true},
    {"gongdi", "containers", {-1000, 900, 0}, {-1000, 1300, 0}, false, false},
    {"gongdi", "up a ramp", {480, -355, 0}, {230, -355, 130}, true, true},
    {"gongdi", "over the edge above it", {250, -355, 130}, {250, -600, 0}, true, false},
    {"shamoxiaozhen", "a house", {-1150, 400, 0}, {-980, 400, 0}, false, false},
    {"shamoxiaozhen", "its door", {-1150, 295, 0}, {-980, 295, 0}, true, true},
    {"shamoxiaozhen", "its window", {-1150, 485, 0}, {-980, 485, 0}, true, false},
    {"jingjichang", "a pillar", {509, 400, 0}, {509, 620, 0}, false, false},
    {"jingjichang", "stairs, which are only seen", {-820, 1200, 0}, {-400, 1200, 140}, true, true},
};

struct Catalogue {
    Catalogue() { loadCatalogue(std::getenv("CONTENT_DIR")); }
};

struct Ladder {
    Bounds bounds;
    Vector3 front; // normal of the largest face, as long as that face is large
};

/// A player on a map, moved by the client's own physics.
class Runner {
public:
    // The player is born once, at the first birth place of team 1. Later trials move this same man
    // with put, so one battle serves the whole map.
    explicit Runner(const MapConfig& map) : battle_("duikang", map.key) {
        battle_.playOnServer();
        battle_.bear(SampleBattle::LOCAL, map.team1Borns.front());
        tick();
    }
    /// Whether the player gets there by holding W alone.
    bool runs(const Vector3& from, const Vector3& to) {
        constexpr int patience = 90; // frames; it takes some 45
        constexpr double near = 12;
        put(from, to, 0);
        bool isThere = false;
        for (int i = 0; i < patience && !isThere; ++i) {
            // Turning to the goal again in each frame corrects him when he slides along something,
            // as W leads where he looks.
            look(to, 0);
            tick();
            // Height is left out, so a piece that ends on a slope counts as reached by its x and y
            // alone.
            isThere = std::hypot(place().x - to.x, place().y - to.y) < near;
        }
        return isThere;
    }
    /// Whether the player gets over the top of a ladder by holding W and looking up, from at least one side.
    bool climbs(const Ladder& ladder) {
        constexpr int patience = 900;
        constexpr double away = 80;
        const Vector3 middle = ladder.bounds.centre(), ahead = ladder.front.normalised() * away;
        // The normal may point to either side of the ladder, depending on the order of the
        // corners, so both sides are tried.
        for (const double side : {-1, 1}) {
            const Vector3 foot = Vector3{middle.x, middle.y, ladder.bounds.low.z} + ahead * side;
            put(foot, middle, 45);
            // The physics may have pushed him off while he landed. More than 40 units from the
            // foot means that this side is blocked, and the other one may still do.
            if ((place() - foot).length() > away / 2) continue; // no room there
            for (int i = 0; i < patience; ++i) {
                tick();
                // ahead is 80 long, so the product exceeds 1.5 * 80 * 80 once he has come more
                // than 120 units along it. He began 80 before the middle, which puts him at least
                // 40 beyond it.
                const bool isOver = (place() - foot).dot(ahead * -side) > 1.5 * away * away;
                // Height and footing are asked as well: he must be no more than 40 below the top
                // and not in the middle of a fall.
                if (isOver && place().z > ladder.bounds.high.z - 40 && !man().isFalling) return true;
            }
        }
        return false;
    }

private:
    QMBattleLocalCharacter& man() { return *SampleBattle::controller().localPlayer->localCharacter(); }
    Vector3 place() { return man().model->position(); }
    void tick() {
        constexpr int frame = 17; // ms, as most players have it
        battle_.clock.advance(frame);
        // The divisor is a floating number on purpose of the fraction: 17 / 50.0 gives 0.34, where
        // whole numbers would give 0 and no time would pass.
        SampleBattle::battle().onEnterFrame(frame / 50.0);
    }
    // Sets the present and the wanted angles alike, so no turn is left to be made over the next
    // frames. A goal along +x gives rotateZ 90, one along +y gives 180; up 0 gives rotateX -90,
    // and 45 gives -45.
    void look(const Vector3& at, double up) {
        man().rotateZ = man().targetRotationZ =
            std::atan2(at.y - place().y, at.x - place().x) * 180 / std::numbers::pi + 90;
        man().rotateX = man().targetRotationX = up - 90;
    }
    // The last trial leaves "forward" on, so it is released first; otherwise he would walk off
    // while landing. He is set down 16 units above the place and gets 8 frames, 136 ms, to come to
    // rest before W is held again. climbs relies on the direction given here, since it never calls
    // look itself.
    void put(const Vector3& at, const Vector3& goal, double up) {
        constexpr Vector3 above{0, 0, 16};
        battle_.forget();
        man().turnAction(false, "forward");
        man().model->setPosition(at + above);
        look(goal, up);
        for (int i = 0; i < 8; ++i) tick(); // he lands
        man().turnAction(true, "forward");
    }

    SampleBattle battle_;
};

// Catalogue is a base and not a member, so its constructor has loaded the content before the
// members below are initialised from the configuration.
struct Map : testing::TestWithParam<const char*>, Catalogue {
    /// Rooms offer it for that kind of battle.
    bool isPlayedIn(const char* mode) const {
        return RoomConfig::instance().modes.getValue(mode)->maps.containsKey(GetParam());
    }

    void waysLeadRoundWallsToAllThatMatters();
    void nobodyIsBornInSightOfTheOtherSide() const;
    void survivalHasItsSupplies();
    void boxesLieOnTheOnlyFloor() const;
    void stagesBeginOnFreeGround() const;
    void playersGetWhereResidentsDo() const;
    Vector3 walk(Vector3 place, const Vector3& goal, const Area& area = {});
    std::vector<Ladder> ladders() const;

    // Must stay above terrain, whose initialiser dereferences it.
    const Ref<MapConfig> map = RoomConfig::instance().maps.getValue(GetParam());
    const Terrain& terrain = Terrain::of(*map);
    std::map<std::pair<int32_t, int32_t>, std::pair<Vector3, Vector3>> steps; // of residents, one a square
};

/// Where somebody ends who walks from one place to another, and that he gets there without ado.
Vector3 Map::walk(Vector3 place, const Vector3& goal, const Area& area) {
    Vector3 heading, start = place; // of the straight way so far
    int turns = 0;
    for (int step = 0; step < 200; ++step) {
        // next gives the place to head for, not the goal itself. Its height is dropped because
        // step below finds the height of the ground; a way shorter than 1 ends the walk.
        Vector3 way = terrain.next(place, goal, area) - place;
        way.z = 0;
        if (way.length() < 1) break;
        // A product below -0.7 means a turn of more than about 134 degrees, that is, walking back.
        // One such turn is allowed for a whole walk.
        if (way.normalised().dot(heading) < -0.7) ++turns;
        // A new piece begins when the direction changes by more than about 8 degrees, whose cosine
        // is 0.99, or when the piece has grown beyond three strides. This keeps the pieces
        // straight and short enough for Runner's 90 frames.
        if (way.normalised().dot(heading) < 0.99 || (place - start).length() > 3 * STRIDE) start = place;
        heading = way.normalised();
        const Vector3 next = terrain.step(place, place + heading * std::min(STRIDE, way.length()));
        // Moving less than half a unit although the goal is not reached means that the walker is
        // stuck.
        EXPECT_GT((next - place).length(), 0.5) << "stands at " << place.x << ", " << place.y;
        EXPECT_TRUE(area.holds(next));
        // try_emplace keeps the first piece that begins in a square and ignores later ones, which
        // limits how many Runner has to replay.
        if ((next - start).length() > 2 * STRIDE) // long enough to pass a gate
            steps.try_emplace({toInt32(start.x / STRIDE), toInt32(start.y / STRIDE)}, start, next);
        place = next;
    }
    EXPECT_LE(turns, 1) << "on the way to " << goal.x << ", " << goal.y;
    return place;
}

/// One test for all of it: learning a map takes longest.
TEST_P(Map, CanBePlayed) {
    waysLeadRoundWallsToAllThatMatters();
    nobodyIsBornInSightOfTheOtherSide();
    if (isPlayedIn("shengcun")) survivalHasItsSupplies();
    boxesLieOnTheOnlyFloor();
    stagesBeginOnFreeGround();
    playersGetWhereResidentsDo();
}

void Map::waysLeadRoundWallsToAllThatMatters() {
    // Carried from one goal to the next, so each walk starts where the one before ended and the
    // ways between births are tried as well.
    Vector3 place = map->team1Borns.front();
    for (const auto* births : {&map->team2Borns, &map->team1Borns})
        for (const Vector3& birth : *births) {
            place = walk(place, birth);
            EXPECT_LT((birth - place).length(), 1) << "born at " << birth.x << ", " << birth.y;
        }
    if (isPlayedIn("baopo")) {
        // A flat list: three coordinates for the first site, then three for the second.
        const std::vector<double>& bombs = map->bombPoints();
        for (const Vector3& site : {Vector3{bombs[0], bombs[1], bombs[2]}, {bombs[3], bombs[4], bombs[5]}}) {
            place = walk(place, site);
            EXPECT_LT((site - place).length(), 100) << "bomb at " << site.x << ", " << site.y;
        }
    }

    Random::seed(1);
    for (int i = 0; i < 20; ++i) { // who was pushed about finds his way on
        place = terrain.somewhere();
        for (int push = 0; push < 20; ++push) {
            const double angle = Random::random() * 2 * std::numbers::pi;
            // Twenty pushes of up to 100 units in random directions leave him in corners and
            // against walls, where a walk that follows the ways would not start.
            place = terrain.step(place, place + Vector3{std::cos(angle), std::sin(angle), 0} * 100);
        }
        const Vector3 goal = terrain.somewhere();
        EXPECT_LT((walk(place, goal) - goal).length(), 1) << "from " << place.x << ", " << place.y;
    }

    for (const auto& one : obstacles) {
        if (one.map != map->key) continue;
        EXPECT_EQ(terrain.isFree(one.from, one.to), one.isSeen) << one.what;
        EXPECT_EQ((terrain.step(one.from, one.to) - one.to).length() < 5, one.isReached) << one.what;
    }
}

void Map::nobodyIsBornInSightOfTheOtherSide() const {
    EXPECT_EQ(map->team1Borns.size(), 8);
    EXPECT_EQ(map->team2Borns.size(), 8);
    // All 64 pairs are asked in both directions, so a view that is open from one end only fails
    // too.
    for (const Vector3& one : map->team1Borns)
        for (const Vector3& other : map->team2Borns)
            EXPECT_FALSE(terrain.isFree(one, other) || terrain.isFree(other, one))
                << one.x << ", " << one.y << " sees " << other.x << ", " << other.y;
}

/// Each in reach of the others and of the players, and open to the sky.
void Map::survivalHasItsSupplies() {
    using Survival = QMBattleSurvivalMode;
    // walk expects every step to lie inside this area, so a way that leads to a supply by leaving
    // it fails.
    constexpr Area area{1550, 750};
    Vector3 place = terrain.nearest({1400, 600, 0}, area);
    for (const Vector3& supply :
         {Survival::POSITION_HP_SUPPLY, Survival::POSITION_WEAPON_SUPPLY, Survival::POSITION_LEVEL_SUPPLY}) {
        place = walk(place, supply, area);
        EXPECT_LT((supply - place).length(), Survival::SUPPLY_DISTANCE / 2) << "supply at " << supply.x;
        EXPECT_TRUE(terrain.isFree(supply, supply + Vector3{0, 0, 180})) << "something hangs above " << supply.x;
    }
    for (const double side : {-1, 1}) {
        place = walk(place, terrain.nearest({side * 1400, 0, 0}, area), area);
        // Multiplying by side lets one comparison serve both ends: -1400 * -1 is 1400, which is
        // above 1300.
        EXPECT_GT(place.x * side, 1300) << "where players are born";
    }
}

void Map::boxesLieOnTheOnlyFloor() const {
    for (int i = 0; i < 30; ++i) {
        const Vector3 box = terrain.midwayOnOneFloor();
        // Asks for the nearest ground from 13 heights above and below the box. An answer with the
        // same x and y but another z is a second floor at that spot; one with other x or y is
        // merely ground beside it and does not count.
        for (double height = -400; height <= 800; height += 100) {
            const Vector3 floor = terrain.nearest({box.x, box.y, height});
            EXPECT_FALSE(floor.x == box.x && floor.y == box.y && floor.z != box.z)
                << "also a floor at " << floor.x << ", " << floor.y << ", " << floor.z;
        }
    }
}

void Map::playersGetWhereResidentsDo() const {
    Runner runner(*map);
    for (const auto& [square, step] : steps)
        EXPECT_TRUE(runner.runs(step.first, step.second))
            << "from " << step.first.x << ", " << step.first.y << ", " << step.first.z << " to " << step.second.x
            << ", " << step.second.y;
    for (const Ladder& ladder : ladders())
        EXPECT_TRUE(runner.climbs(ladder)) << "ladder at " << ladder.bounds.low.x << ", " << ladder.bounds.low.y;
}

std::vector<Ladder> Map::ladders() const {
    constexpr double apart = 100;
    std::vector<Ladder> found;
    for (const auto& [name, bytes] : partsOf(*map)) {
        if (name.find("ladder_00_t") == std::string::npos) continue;
        ModelParser parser;
        parser.parse(bytes);
        for (const Ref<Node3D>& object : parser.objects()) {
            const Ref<Geometry>& geometry = object.as<Mesh>()->geometry;
            for (size_t i = 0; i < geometry->indices.size(); i += 3) {
                const auto corner = [&](size_t which) { return geometry->position(geometry->indices[i + which]); };
                const Vector3 first = corner(0), normal = (corner(1) - first).cross(corner(2) - first);
                // A triangle belongs to a known ladder if its first corner lies less than 100
                // units from that ladder's centre, seen from above. Height is ignored, so the
                // upper rungs of a tall ladder do not become a ladder of their own.
                const auto isPart = [&](const Ladder& one) {
                    const Vector3 way = one.bounds.centre() - first;
                    return std::hypot(way.x, way.y) < apart;
                };
                auto ladder = std::ranges::find_if(found, isPart);
                // insert may move the vector's storage, so the iterator it returns must replace
                // the old one. The new bounds start as the single point first and grow with the
                // corners below.
                if (ladder == found.end()) ladder = found.insert(ladder, Ladder{{first, first}, {}});
                for (const size_t which : {0, 1, 2}) ladder->bounds.add(corner(which));
                // The length of the cross product is twice the triangle's area, so the longest
                // normal belongs to the largest triangle: sides of 10 and 20 at a right angle give
                // 200.
                if (normal.length() > ladder->front.length()) ladder->front = normal;
            }
        }
    }
    return found;
}

void Map::stagesBeginOnFreeGround() const {
    const auto check = [&](const ChallengeLevel& stage, const Vector3& place) {
        // Starts from the nearest ground and steps to the wanted place; whatever stands there
        // stops the step early, and 15 units are allowed for differences such as height.
        EXPECT_LT((terrain.step(terrain.nearest(place), place) - place).length(), 15)
            << "stage " << stage.id << ": something stands at " << place.x << ", " << place.y;
    };
    for (const Ref<ChallengeLevel>& stage : ChallengeConfig::s().challenges.getArray()) {
        if (stage->map != map) continue;
        check(*stage, stage->bornPos);
        for (const auto* side : {&stage->teammate, &stage->enemy})
            for (const ChallengeRoundAI& round : *side)
                for (const ChallengeAI& robot : round.ai) check(*stage, robot.pos);
    }
}

// The map's key becomes part of the test's name, where gtest accepts only letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(Every, Map, testing::ValuesIn(MAPS), [](auto& map) { return map.param; });

TEST(Terrain, WithoutAMapEverywhereIsFree) {
    const Terrain& terrain = Terrain::of(MapConfig());
    const Vector3 from{-500, 20, 0}, to{900, 0, 0};
    EXPECT_TRUE(terrain.isFree(from, to));
    // next and step both hand back the goal itself, here some 1400 units away, so a single step
    // covers any distance.
    EXPECT_EQ(terrain.next(from, to), to);
    EXPECT_EQ(terrain.step(from, to), to);
    EXPECT_EQ(terrain.nearest(to), to);
}

} // namespace
} // namespace qm::sample
