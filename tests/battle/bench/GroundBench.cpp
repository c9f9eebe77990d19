// How players get about on each map, running, jumping and climbing at random: where one gets stuck or out of it, and
// how jumps end. BENCHMARK_FILTER=gongdi plays on one map only. What is found is told with its places.
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMoveAbility.h"
#include "tests/battle/SampleBattle.h"
#include "tests/maps.h"

#include <benchmark/benchmark.h>

#include <iostream>
#include <random>

namespace qm {
namespace {

constexpr int FRAME = 17;          // ms
constexpr double ABYSS = -600;     // who is as low has left the map
constexpr int32_t INFECTED = 3001; // climbs walls

// Counts one kind of finding. The count goes on without limit, but just the first five places are
// printed, so a bad map doesn't flood the output.
struct Tally {
    const char* what;
    int count = 0;
    void add(const Vector3& place) {
        constexpr int told = 5;
        if (++count <= told) std::cout << what << " at " << place.x << " " << place.y << " " << place.z << "\n";
    }
};

// Explores a map with one character. It keeps a growing set of places where he has stood; each run
// starts from one of them and may add more, so later runs get further than the birth places.
// Findings are filed under the place where the run started or came to rest.
class Wanderer {
public:
    Wanderer(const char* map, bool infected) : battle_(infected ? "shenghua" : "duikang", map), infected_(infected) {
        if (infected) battle_.content.addInfected(INFECTED);
        battle_.playOnServer();
        const Ref<MapConfig> config = RoomConfig::instance().maps.getValue(map);
        battle_.bear(SampleBattle::LOCAL, config->team1Borns.at(0));
        battle_.step(5);
        man_ = SampleBattle::controller().localPlayer->localCharacter();
        constexpr int32_t mother = 3, health = 1000;
        if (infected) man_->changeRole(INFECTED, mother, health, 0);
        battle_.step(5);
        // Fetched after the change of role, so that it is the ability of the role he plays in.
        moves_ = man_->getAbilityByName("move").as<QMBattleCharacterMoveAbility>();
        // The birth places of both teams are the first known places. Without them leastKnown would
        // have nothing to choose from.
        for (const auto* births : {&config->team1Borns, &config->team2Borns})
            for (const Vector3& birth : *births) know(birth);
    }

    /// Two seconds from the least known place, then he lets go.
    void run() {
        const Vector3 from = leastKnown();
        bool left = false;
        constexpr int headings = 8;
        const double first = in(0, 360);
        // The headings lie 45 degrees apart from a random first one, such as 10, 55, 100 and so on
        // to 325. The first that gets him away ends the search, and he stays where it led him.
        for (int i = 0; i < headings && !left; ++i) left = leaves(from, first + i * 360.0 / headings);
        // Stuck means that none of the eight headings worked; a single failure may just be a wall.
        if (!left) return stuck.add(from);
        if (place().z < ABYSS) return out.add(from);
        // He gets a second to land, then his place is compared with that 300 ms later to see
        // whether he has come to rest.
        release();
        pass(1000);
        const Vector3 end = place();
        pass(300);
        if ((place() - end).length() > 1) return; // still on his way down
        ++ends;
        // At rest and yet falling: something holds him up that doesn't count as ground.
        if (man_->isFalling) hangs.add(end);
        man_->turnAction(true, "jump");
        // Asked without a tick in between, so the jump has to begin within turnAction itself.
        if (!moves_->isJumping) dead.add(end);
        release();
    }

    int ends = 0;
    size_t places() const { return known_.size(); }
    double highest = 0;
    Tally stuck{"stuck"}, out{"out, from"}, hangs{"hangs"}, dead{"can't jump"};

private:
    // A place stands for its whole cell; starts counts how often a run began there.
    struct Known {
        Vector3 place;
        int starts = 0;
    };

    double in(double from, double to) { return std::uniform_real_distribution(from, to)(engine_); }
    Vector3 place() const { return man_->model->position(); }
    // Clock and battle must move together. The battle counts in units of 50 ms, so 17 ms are 0.34
    // of one. What it told is dropped, or it would pile up over thousands of ticks.
    void tick() {
        battle_.clock.advance(FRAME);
        SampleBattle::battle().onEnterFrame(FRAME / 50.0);
        battle_.forget();
    }
    // Rounds up to whole ticks: 1000 ms become 59 ticks, or 1003 ms.
    void pass(int ms) {
        for (int t = 0; t < ms; t += FRAME) tick();
    }
    void release() {
        for (const char* key : {"forward", "leftward", "rightward", "jump"}) man_->turnAction(false, key);
    }
    void put(const Vector3& at) {
        release();
        // One tick high above the map separates him from walls and ground before he is set down at
        // the new place.
        man_->model->setPosition({0, 0, 5000}); // nothing of the last run goes on
        tick();
        man_->model->setPosition(at);
        tick();
    }

    void know(const Vector3& at) {
        // Rounds down rather than towards zero, so -10 and 10 fall into different cells: -1 and 0.
        const auto cell = [](double along, double size) { return toInt32(std::floor(along / size)); };
        // A cell that is already known keeps its first place and its starts, so the set grows with
        // the area covered and not with time.
        known_.try_emplace({cell(at.x, 60), cell(at.y, 60), cell(at.z, 30)}, Known{at});
    }
    /// Picks the place with the fewest starts out of a few random ones. High places are preferred, as more is in reach
    /// from them.
    Vector3 leastKnown() {
        constexpr int some = 24;
        constexpr double high = 40; // counts as one start less
        Known* least = nullptr;
        for (int i = 0; i < some; ++i) {
            // The upper bound stays below the size, so the cut-off index is at most size - 1; with
            // a single place it is 0.
            const auto at = std::next(known_.begin(), toInt32(in(0, double(known_.size()) - 0.01)));
            // The lowest rank wins. A place at height 200 with 6 starts ranks 6 - 5 = 1, like one
            // at height 0 with 1 start.
            const auto rank = [](const Known& one) { return one.starts - one.place.z / high; };
            if (!least || rank(at->second) < rank(*least)) least = &at->second;
        }
        // Counted when chosen, so a place where he gets stuck loses its appeal as well.
        ++least->starts;
        return least->place;
    }

    /// Whether he gets anywhere.
    bool leaves(const Vector3& from, double heading) {
        constexpr double away = 70;
        // Measured in ticks: calm is about a third of a second, and a second is 58 ticks after
        // integer division.
        constexpr int calm = 20, second = 1000 / FRAME;
        put(from);
        man_->turnAction(true, "forward");
        if (in(0, 1) < 0.3) man_->turnAction(true, in(0, 1) < 0.5 ? "leftward" : "rightward");
        // Degrees per tick. At the extreme of 2 he turns by 230 degrees within the 116 ticks of a
        // run, so runs range from straight lines to circles.
        const double bend = in(-2, 2);
        const bool jumps = in(0, 1) < 0.8;
        bool left = false;
        int stands = 0;
        double height = 0;
        for (int t = 0; t < 2 * second && place().z > ABYSS; ++t) {
            // Rotation and target are set together, so that no turn towards an older target
            // interferes.
            man_->rotateZ = man_->targetRotationZ = heading + bend * t;
            // The infected gets a new random pitch every 15 ticks and keeps it in between; others
            // keep the one they have.
            man_->rotateX = man_->targetRotationX = infected_ && t % 15 == 0 ? in(-80, -5) : man_->rotateX;
            if (jumps && t % second == 3 && !man_->onWall) man_->turnAction(true, "jump"); // else he lets go
            // Jump is held for three ticks in each second, pressed at tick 3 and let go at tick 6,
            // then 61 and 64.
            if (jumps && t % second == 6) man_->turnAction(false, "jump");
            tick();
            const Vector3 at = place();
            highest = std::max(highest, at.z);
            // Once away is enough, even if he comes back. Height is left out, so a fall straight
            // down doesn't count as getting away.
            left = left || std::hypot(at.x - from.x, at.y - from.y) > away;
            // Counts ticks in a row with steady height and ground underfoot; one that fails sets
            // it back to 0. This keeps the top of a jump from passing for a place to stand.
            stands = std::abs(at.z - height) < 0.3 && !man_->isFalling ? stands + 1 : 0, height = at.z;
            if (stands > calm) know(at);
        }
        return left;
    }

    SampleBattle battle_;
    const bool infected_;
    Ref<QMBattleLocalCharacter> man_;
    Ref<QMBattleCharacterMoveAbility> moves_;
    // The fixed seed makes each wanderer repeat its course, so a reported place can be found
    // again.
    std::mt19937 engine_{1};
    std::map<std::tuple<int, int, int>, Known> known_;
};

// One wanderer serves all iterations, because the known places have to build up from run to run.
// The loop is declared first so that it outlives the battle inside the wanderer.
void wander(benchmark::State& state, const char* map, bool infected) {
    EventLoop loop;
    Wanderer wanderer(map, infected);
    for (auto _ : state) wanderer.run();
    state.counters["places"] = double(wanderer.places());
    state.counters["highest"] = wanderer.highest;
    state.counters["stuck"] = wanderer.stuck.count;
    state.counters["out"] = wanderer.out.count;
    state.counters["hangs"] = wanderer.hangs.count;
    state.counters["can't jump"] = wanderer.dead.count;
}

// Initialising this constant registers the benchmarks before main looks for them; its value has no
// meaning. Names such as infected/gongdi let the filter select by map or by kind of player. The
// iterations are fixed because the counters are totals, which compare only over equal numbers of
// runs.
const bool registered = [] {
    for (const char* map : MAPS)
        for (const bool infected : {false, true}) {
            const std::string name = std::string(infected ? "infected/" : "player/") + map;
            benchmark::RegisterBenchmark(name.c_str(), wander, map, infected)
                ->Iterations(1000)
                ->Unit(benchmark::kMillisecond);
        }
    return true;
}();

} // namespace
} // namespace qm
