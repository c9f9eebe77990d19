// Results of residents' battles, four against four on each map, and the places where they stand about.
// BENCHMARK_FILTER=gongdi plays on one map only.
#include "config/MapConfig.h"
#include "config/RoomConfig.h"
#include "platform/services/Random.h"
#include "tests/maps.h"
#include "tests/sample/RoomBattles.h"

#include <benchmark/benchmark.h>

#include <deque>
#include <iostream>

namespace qm::sample {
namespace {

constexpr int32_t BOMBS = 2; // mode, and rule by rounds

/// An endless battle; the one player who makes it possible lies dead, out of sight.
class Fights : public BattlesWithResidents {
public:
    // The seed comes first, so that the random numbers drawn from here on repeat for each
    // benchmark. Goal and time are raised before begin, so the battle starts with them.
    Fights(const char* map, int32_t mode) {
        Random::seed(1);
        server->world.battleGoal = server->world.battleTime = 1'000'000;
        begin(mode, mode == BOMBS ? BOMBS : 0, 1, RoomConfig::instance().maps.getValue(map)->id);
        for (int i = 0; i < 4; ++i)
            for (const int32_t side : {1, 2}) fighters_.push_back({resident(side), {}});
        player_ = server->world.battles.at(1)->fighterOf(server->world.rooms.at(1).players[0]);
        server->world.places.insert_or_assign(bid(0), Vector3{100'000, 100'000, 0});
    }

    // Plays 60,000 / 200 = 300 turns. The player's hp is put back to 0 before each one, in case
    // the battle has revived him, and heard is emptied so that a RoundOver is counted once.
    void minute() {
        constexpr int turn = 200;
        for (int t = 0; t < 60'000; t += turn) {
            player_->hp = 0;
            fight[0]->heard.clear();
            clock.advance(turn);
            for (const Value& message : fight[0]->heard)
                if (const Ref<RoundOver> over = message.as<RoundOver>()) ++(over->wwin == "1" ? rounds[0] : rounds[1]);
            for (Resident& one : fighters_) follow(one);
        }
    }
    double kills(int32_t side) const {
        double sum = 0;
        for (const Resident& one : fighters_) sum += one.fighter->side == side ? one.fighter->kills : 0;
        return sum;
    }
    // The 1 stands in for a count of zero, when no fighter has yet lived long enough to be judged.
    double standing() const { return 100.0 * still_ / std::max(1, seen_); } // percent of the time
    void tellPlaces() const {
        constexpr size_t told = 3;
        std::vector<std::pair<int, std::pair<int, int>>> most;
        for (const auto& [place, times] : stands_) most.emplace_back(times, place);
        // Pairs compare by their first member, so the highest counts come first and equal counts
        // are ordered by place.
        std::ranges::sort(most, std::greater());
        for (size_t i = 0; i < std::min(told, most.size()); ++i)
            std::cout << "stand about at " << most[i].second.first << " " << most[i].second.second << ": "
                      << most[i].first << " times\n";
    }

    // Index 0 counts rounds whose wwin is "1", index 1 those with another value.
    double rounds[2] = {};

private:
    struct Resident {
        Ref<Fighter> fighter;
        std::deque<Vector3> way; // of the last seconds of this life
    };
    // gtest leaves this pure virtual; the empty body lets the benchmark create the fixture itself.
    void TestBody() override {}

    // Judges a fighter once a turn as soon as 40 places are gathered: the oldest goes, and he
    // stands still if the other 39 all lie within 60 units of where he is now.
    void follow(Resident& one) {
        constexpr size_t turns = 40;           // 8 s
        constexpr double near = 60, tile = 70; // units
        constexpr int32_t bomb = 1000;
        const Fighter& fighter = *one.fighter;
        // Death or the bomb in hand empties the window, so 40 new turns must pass before he is
        // judged again.
        if (fighter.hp <= 0 || fighter.weapon == bomb) return one.way.clear();
        one.way.push_back(fighter.place);
        if (one.way.size() < turns) return;
        one.way.pop_front();
        ++seen_;
        if (std::ranges::any_of(one.way, [&](const Vector3& at) { return (at - fighter.place).length() >= near; }))
            return;
        ++still_;
        // Rounds to the nearest multiple of 70, so that stands close together share an entry: 100
        // becomes 70, and 110 becomes 140.
        const auto middle = [](double along) { return toInt32(std::round(along / tile) * tile); };
        ++stands_[{middle(fighter.place.x), middle(fighter.place.y)}];
    }

    std::vector<Resident> fighters_;
    Ref<Fighter> player_;
    int seen_ = 0, still_ = 0;
    std::map<std::pair<int, int>, int> stands_;
};

void minutes(benchmark::State& state, const char* map, int32_t mode) {
    // Declared before the battle, so it exists while that is built and is destroyed after it.
    EventLoop loop;
    Fights fights(map, mode);
    if (mode == BOMBS && !RoomConfig::instance().modes.getValue("baopo")->maps.containsKey(map))
        return state.SkipWithError("rooms offer no bombs there");
    // All 30 iterations go on with the same battle, so the counters below are totals of half an
    // hour and not of one minute.
    for (auto _ : state) fights.minute();
    state.counters["kills 1"] = fights.kills(1);
    state.counters["kills 2"] = fights.kills(2);
    if (mode == BOMBS) state.counters["rounds 1"] = fights.rounds[0], state.counters["rounds 2"] = fights.rounds[1];
    state.counters["standing %"] = fights.standing();
    fights.tellPlaces();
}

// Runs during static initialisation, so the benchmarks are registered before main looks for them.
const bool registered = [] {
    for (const char* map : MAPS)
        for (const int32_t mode : {0, BOMBS}) {
            const std::string name = std::string(mode == BOMBS ? "bombs/" : "teams/") + map;
            benchmark::RegisterBenchmark(name.c_str(), minutes, map, mode)
                ->Iterations(30)
                ->Unit(benchmark::kMillisecond);
        }
    return true;
}();

} // namespace
} // namespace qm::sample
