// The bulk loader against plain downloads of the same files, twelve at a time. "ratio" is how much longer it takes.
#include "loading/BulkLoader.h"
#include "loading/ResourceServer.h"
#include "platform/services/UrlLoader.h"

#include <benchmark/benchmark.h>

using namespace qm;

namespace {

constexpr int FILES = 120; // as the start loads

double seconds(const std::function<void()>& work) {
    auto begin = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

void loadTree(benchmark::State& state) {
    // `turnUntil` turns the current loop, so there has to be one before the server and the loaders
    // are used.
    EventLoop loop;
    ResourceServer server;
    // Sizes go from 1,000 bytes for file 0 to 901,000 for file 9 and then start over, so small and
    // large files are mixed.
    for (int i = 0; i < FILES; ++i)
        server.put("/" + toText(i), std::string(static_cast<size_t>(1000 + i % 10 * 100'000), 'x'));

    auto plain = [&] {
        int next = 0, done = 0;
        auto take = [&](UrlLoader& loader) {
            if (next < FILES) loader.load(server.at("/" + toText(next++)));
        };
        std::vector<Ref<UrlLoader>> loaders;
        for (int i = 0; i < BulkLoader::DEFAULT_NUM_CONNECTIONS; ++i) {
            auto loader = loaders.emplace_back(make<UrlLoader>());
            // The listener holds a bare pointer, as a counted one would make the loader own
            // itself; `loaders` keeps it alive until all are done.
            loader->addEventListener(UrlLoader::COMPLETE, [&, self = loader.get()] {
                ++done;
                take(*self);
            });
            take(*loader);
        }
        // A failed download never raises the count, so it shows only when the time runs out.
        if (!turnUntil([&] { return done == FILES; })) state.SkipWithError("a plain download failed");
    };
    auto bulk = [&] {
        auto loader = make<BulkLoader>();
        bool done = false;
        loader->addEventListener(BulkLoader::COMPLETE, [&done] { done = true; });
        for (int i = 0; i < FILES; ++i) loader->add(server.at("/" + toText(i)), Value::record({{"type", "binary"}}));
        loader->start();
        if (!turnUntil([&] { return done; })) state.SkipWithError("the bulk loader did not finish");
        loader->clear();
    };
    double plainTime = 0, bulkTime = 0;
    // Both ways run in each round, so a slow spell of the machine tends to hit both.
    for (auto _ : state) {
        plainTime += seconds(plain);
        bulkTime += seconds(bulk);
    }
    state.counters["ratio"] = bulkTime / plainTime;
}
BENCHMARK(loadTree)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
