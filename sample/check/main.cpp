// health-check --config FILE: prints a line per step, and ends with code 1 at the first failure. `./run --check` starts
// the server for it.
#include "sample/check/Steps.h"

#include "platform/core/Log.h"
#include "platform/loop/Worker.h"
#include "platform/services/Settings.h"

#include <iostream>

namespace {

// The order matters: `lostRelay` goes on with the two players whom `battleRelay` connected, and
// ends their links. Run first, it would find no channel.
constexpr struct {
    const char* what;
    void (*run)();
} steps[] = {
    {"storage is written and read back", check::storage},
    {"the native extension answers", check::extension},
    {"files load from both resource roots, a missing one is reported", check::resources},
    {"the link to channel 0 is up, and the server tells the time", check::serverTime},
    {"two clients join a broadcast relay and see each other move", check::battleRelay},
    {"a lost relay link comes back and joins again", check::lostRelay},
    {"a logic worker answers 300 bundles, ends in mid-step, and the next one starts afresh", check::logicWorker},
};

// Stops at the first failure, since later steps may build on earlier ones. The result is the exit
// code of the program.
int walk() {
    for (const auto& step : steps) {
        try {
            step.run();
            std::cout << "ok      " << step.what << std::endl;
        } catch (const std::exception& error) {
            std::cout << "FAILED  " << step.what << ": " << error.what() << std::endl;
            return 1;
        }
    }
    return 0;
}

} // namespace

int main(int count, char** words) {
    Log::setLevel(Log::Level::warning);
    // Must exist before the steps run, because `await` turns the current loop.
    EventLoop loop;
    Settings::start({words + 1, words + count}, "health-check");
    // Set before `walk`, as the very first step already starts a worker.
    Worker::setStart(check::runWorker);
    return walk();
}
