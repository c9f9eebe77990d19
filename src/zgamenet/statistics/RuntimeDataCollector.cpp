/*
 * Turns usage statistics into JSON update documents and posts them to the address in the settings.
 * IncData and pushData both go through upload, which decides whether this worker reports at all
 * and then either posts the document through realExec or hands it to the function set by
 * setForward. That function and the decision are kept per worker, so a worker that isn't
 * primordial needs its own setForward call before its first upload.
 */
#include "zgamenet/statistics/RuntimeDataCollector.h"

#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/data/Json.h"
#include "platform/loop/Worker.h"
#include "platform/services/Random.h"
#include "platform/services/Settings.h"
#include "platform/services/UrlLoader.h"
#include "zgamenet/statistics/Code.h"

#include <array>

namespace qm {

namespace {

constexpr int32_t MALTOR = 12;              // this edition has a service of its own
// Counted in bytes of the JSON text. A longer document is dropped silently when it would have to
// be forwarded; the primordial worker posts without this limit.
constexpr size_t LONGEST_DOCUMENT = 65'535; // that fits a record of the frame

struct State {
    // Empty until the first upload, then fixed, so a worker reports all its optional statistics or
    // none.
    std::optional<bool> uploads; // decided once a worker
    Function<void(const std::string&)> forward;
};

/// The word of an edition in the collection's name.
std::string_view editionWord(int32_t edition) {
    // The index is the edition's number, so the order matters: 12 gives "maltor", matching MALTOR
    // above. The blanks at 0 and 2 yield "test".
    constexpr std::array<std::string_view, 16> words{"",        "shouji",  "",        "kelvo",     "590",  "lumiq",
                                                     "morvane", "6602",    "oakrun",  "taolinshe", "8731", "beiqiaofcm",
                                                     "maltor",  "beiqiao", "plaxiom", "lorimer"};
    // A negative edition becomes a huge index here, fails the range check and also ends as "test".
    const auto index = static_cast<size_t>(edition);
    return index < words.size() && !words[index].empty() ? words[index] : "test";
}

void upload(std::string_view operation, const Value& condition, const Value& vals, bool mustUp) {
    State& state = perWorker<State>();
    // With an even draw from 0 to 1, about one worker in five reports.
    if (!state.uploads) state.uploads = Random::random() > 0.8;
    if (!*state.uploads && !mustUp) return;

    // Edition 4 with version "1.2.3" gives "p590v123".
    const std::string collection =
        "p" + std::string(editionWord(PreLoader::s().PLATFORM)) + "v" + replaceAll(PreLoader::VERSION, ".", "");
    // The upsert flag lets the first hit create the document that later ones update.
    const std::string document = json::write(Value::record({{"db", "datamine"},
                                                            {"collection", collection},
                                                            {"condition", condition},
                                                            {"operation", Value::record({{operation, vals}})},
                                                            {"upsert", 1}}));
    if (Worker::current()->isPrimordial()) RuntimeDataCollector::realExec(document);
    else if (document.size() <= LONGEST_DOCUMENT) state.forward(document);
}

} // namespace

void RuntimeDataCollector::IncData(const Value& condition, const Value& vals, bool mustUp) {
    upload("$inc", condition, vals, mustUp);
}
// Never forced, so it depends on the worker's draw.
void RuntimeDataCollector::pushData(const Value& condition, const Value& vals) {
    upload("$push", condition, vals, false);
}

void RuntimeDataCollector::missId(int32_t id) {
    const bool lobby = Worker::current()->isPrimordial();
    const std::string server = lobby ? PreLoader::s().InnerSID : QMGameEngine::s().innerSID;
    // Goods id 1234 gives the key "70001234"; the count sits under server and day, and true
    // bypasses the draw.
    IncData(Value::record({{"_id", Code::ID_MISS + toText(id)}}),
            Value::record({{server + "." + QMGameEngine::getDay(), 1}}), true);
}

void RuntimeDataCollector::realExec(const std::string& text) {
    const bool own = PreLoader::s().PLATFORM == MALTOR;
    const auto address = Settings::text(own ? "statistics.url.maltor" : "statistics.url");
    // Without a configured address the statistics are silently discarded.
    if (!address || address->empty()) return;
    Ref<UrlRequest> request = make<UrlRequest>(*address + "?op=update");
    request->method = "POST";
    request->contentType = "application/zpersistence";
    request->body = make<ByteArray>(text);
    Ref<UrlLoader> loader = make<UrlLoader>();
    loader->addEventListener(UrlLoader::SECURITY_ERROR, [] {
        Log::error("security policy error: check crossdomain.xml and/or 843 policy server.");
    });
    loader->load(request);
}

void RuntimeDataCollector::setForward(Function<void(const std::string&)> forward) {
    perWorker<State>().forward = std::move(forward);
}

} // namespace qm
