// What the start and the network do most: reading row tables, and offering a message to all handlers.
#include "platform/core/HandlerList.h"
#include "platform/core/PerWorker.h"
#include "platform/data/Aliases.h"
#include "platform/data/HashMap.h"
#include "platform/data/Json.h"
#include "platform/data/ObjectCodec.h"

#include <benchmark/benchmark.h>

struct Row : Record {
    int32_t id = 0, price = 0, count = 0;
    std::string name, text;
    double rate = 0;
    bool sold = false;
    RECORD(Row, (Record), (id, price, count, name, text, rate, sold))
};
RECORD_TABLE(Row)

namespace {

// Makes 5000 rows under the keys "0" to "4999"; row 3, for example, has the price 21 and the name
// "row 3".
Value rows() {
    Value table = Value::record();
    for (int i = 0; i < 5000; ++i)
        table.set(toText(i), Value::record({{"id", i},
                                            {"price", i * 7},
                                            {"count", 1},
                                            {"name", "row " + toText(i)},
                                            {"text", "1,2,3"},
                                            {"rate", i * 0.1},
                                            {"sold", true}}));
    return table;
}

void decodeRows(benchmark::State& state) {
    // Stands first so that it goes last, after the values made below it.
    WorkerStatics statics;
    auto bytes = encodeObject(rows());
    for (auto _ : state) {
        // Decoding moves the position on; without this the second round would start where the
        // first one stopped.
        bytes->setPosition(0);
        benchmark::DoNotOptimize(decodeObject(*bytes));
    }
}
BENCHMARK(decodeRows)->Unit(benchmark::kMillisecond);

void parseRowsAsJson(benchmark::State& state) {
    WorkerStatics statics;
    // Written once outside the loop, so that only the parsing is timed.
    std::string text = json::write(rows());
    for (auto _ : state) benchmark::DoNotOptimize(json::parse(text));
}
BENCHMARK(parseRowsAsJson)->Unit(benchmark::kMillisecond);

// Times the way from plain records to typed rows: each round makes 5000 objects, fills them by
// name and drops the map at its end, so clearing up counts too.
void fillTable(benchmark::State& state) {
    WorkerStatics statics;
    Value table = rows();
    for (auto _ : state) {
        HashMap<Ref<Row>> map;
        for (auto& [key, row] : table.members()) {
            auto made = make<Row>();
            fill(*made, row);
            map.push(key, made);
        }
    }
}
BENCHMARK(fillTable)->Unit(benchmark::kMillisecond);

struct Receiver : Object {
    int heard = 0;
    // Adds 1 for a Row and 0 for anything else, so each call includes a type check.
    void hear(const Value& message) { heard += message.is<Row>(); }
};
void messageTo200Handlers(benchmark::State& state) {
    WorkerStatics statics;
    HandlerList<const Value&> handlers;
    std::vector<Ref<Receiver>> receivers;
    // receivers keeps a Ref to each object, so all 200 live through the loop whatever bind()
    // itself holds.
    for (int i = 0; i < 200; ++i) handlers.add(bind(receivers.emplace_back(make<Receiver>()), &Receiver::hear));
    Value message = make<Row>();
    for (auto _ : state) handlers.call(message);
}
BENCHMARK(messageTo200Handlers)->Unit(benchmark::kMicrosecond);

} // namespace
