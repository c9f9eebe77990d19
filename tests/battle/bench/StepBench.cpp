// What a logic step takes: of 16 ms a frame both halves share.
#include "platform/loop/EventLoop.h"
#include "tests/battle/SampleBattle.h"

#include <benchmark/benchmark.h>

namespace qm {
namespace {

void robotBattle(benchmark::State& state) {
    EventLoop loop;
    SampleBattle battle;
    for (int64_t i = 1; i < state.range(0); ++i) battle.join(i % 2 ? 2 : 1);
    battle.playRobots();
    battle.step(200);
    for (auto _ : state) {
        battle.clock.advance(17);
        battle.battle().onEnterFrame(1 / 3.0);
        state.PauseTiming();
        battle.forget();
        state.ResumeTiming();
    }
}
BENCHMARK(robotBattle)->Arg(2)->Arg(12)->Unit(benchmark::kMicrosecond)->MinTime(3);

} // namespace
} // namespace qm
