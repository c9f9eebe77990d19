/*
 * Runs one download from its options to its end. `load` notes the time and calls `open`, whose
 * `UrlLoader` reports back through listeners. Finished bytes go to the subclass's `downloaded`,
 * which makes the content and calls `complete`. Failures go to `onError`, which sets a timer for
 * another `load` until the tries are used up and `fail` ends the item. `stop` works through
 * `close`, which here ends both the download and a waiting try.
 */
#include "loading/loadingtypes/LoadingItem.h"

#include "loading/BulkLoader.h"
#include "loading/BulkProgressEvent.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Random.h"
#include "platform/services/UrlLoader.h"

#include <cmath>

namespace qm {

LoadingItem::LoadingItem(const Ref<UrlRequest>& url, std::string type, std::string uid, bool unloadable)
    : url(url), parsedURL(url->url), type(std::move(type)), uid(std::move(uid)), unloadable(unloadable) {}
LoadingItem::~LoadingItem() = default;

std::vector<std::string> LoadingItem::_parseOptions(const Value& props) {
    preventCache = props["preventCache"].isTrue();
    id = props["id"].toText();
    priority = props["priority"].toInt32();
    // A missing option and an explicit 0 count alike: `maxTries` 0 becomes 3 and `weight` 0
    // becomes 1.
    auto orUsual = [&props](std::string_view name, int32_t usual) {
        int32_t given = props[name].toInt32();
        return given != 0 ? given : usual;
    };
    maxTries = orUsual("maxTries", 3);
    weight = orUsual("weight", 1);
    takeProps(props);

    // "headers" and "type" pass without complaint though nothing here reads them; the constructor
    // has fixed the type. An unknown name only adds a complaint, and the other options still
    // apply.
    std::vector<std::string_view> known = {"weight", "maxTries", "headers", "id", "priority", "preventCache", "type"};
    std::vector<std::string_view> own = specificAvailableProps();
    known.insert(known.end(), own.begin(), own.end());
    std::vector<std::string> complaints;
    for (const auto& [name, value] : props.members())
        if (std::find(known.begin(), known.end(), name) == known.end())
            complaints.push_back(toString() + ": got a wrong property name: " + name +
                                 ", with value:" + value.toText());
    return complaints;
}

// --- The download ------------------------------------------------------------------------------------------------

void LoadingItem::load() {
    // Changes the request itself, so later users of `url->url` see the added parameter, while
    // `parsedURL` keeps the address as given. An address with a query, such as "a?x=1", is
    // extended with "&", others with "?".
    if (preventCache) {
        double chance = Random::random() * 100 * double(Clock::runtimeMs());
        url->url += (url->url.find('?') == std::string::npos ? "?" : "&") + std::string("BulkLoaderNoCache=") + uid +
                    "_" + toText(toInt64(chance));
    }
    isLoading = true;
    startTime = Clock::runtimeMs();
    open();
}

void LoadingItem::open() {
    _loader = make<UrlLoader>();
    _loader->addEventListener(UrlLoader::OPEN, bind(this, &LoadingItem::onStarted));
    _loader->addEventListener(UrlLoader::HTTP_STATUS, bind(this, &LoadingItem::onHttpStatus));
    _loader->addEventListener(UrlLoader::PROGRESS, bind(this, &LoadingItem::onLoaderProgress));
    _loader->addEventListener(UrlLoader::COMPLETE, bind(this, &LoadingItem::onLoaderComplete));
    _loader->addEventListener(UrlLoader::IO_ERROR, bind(this, &LoadingItem::onLoaderError));
    _loader->addEventListener(UrlLoader::SECURITY_ERROR, bind(this, &LoadingItem::onLoaderSecurityError));
    _loader->load(url);
}

void LoadingItem::close() {
    // Without this, a try that is still waiting would start a stopped item again. The id is reset
    // in the same step.
    EventLoop::current().cancel(std::exchange(_nextTry, 0));
    if (_loader) _loader->close();
}

void LoadingItem::stop() {
    if (isLoaded) return;
    close();
    status = STATUS_STOPPED;
    isLoading = false;
}

void LoadingItem::cleanListeners() {
    if (_loader) _loader->removeAllListeners();
}

void LoadingItem::destroy() {
    stop();
    // `stop` returns early for a completed item, so the listeners must be removed here as well,
    // while `_loader` is still set.
    cleanListeners();
    content = {};
    _loader = {};
}

// --- What it reports ---------------------------------------------------------------------------------------------

void LoadingItem::onStarted(Event& event) {
    responseTime = Clock::runtimeMs();
    latency = BulkLoader::truncateNumber(double(responseTime - startTime) / 1000);
    status = STATUS_STARTED;
    dispatchEvent(Ref(&event));
}

void LoadingItem::onHttpStatus(HttpStatusEvent& event) {
    httpStatus = event.status;
    dispatchEvent(Ref<Event>(&event));
}

void LoadingItem::onProgress(double loaded, double total) {
    bytesLoaded = toInt32(loaded);
    bytesTotal = toInt32(total);
    // Must come before the next line, which replaces the reported total. With 500 bytes loaded and
    // a total of 0, both the remainder and the total become `UNKNOWN_SIZE`, and the percentage
    // stays near 0.
    bytesRemaining = bytesTotal < bytesLoaded ? UNKNOWN_SIZE : bytesTotal - bytesLoaded;
    if (bytesTotal < 4 && bytesLoaded > 0) bytesTotal = UNKNOWN_SIZE; // the server didn't say
    // A fraction from 0 to 1, not a percentage: 250 of 1000 bytes give 0.25, and with weight 2 the
    // weighted value is 0.5. The total can still be 0 before the first bytes arrive.
    percentLoaded = bytesTotal != 0 ? double(bytesLoaded) / bytesTotal : 0;
    weightPercentLoaded = percentLoaded * weight;

    auto event = make<BulkProgressEvent>(BulkProgressEvent::PROGRESS);
    event->setPercentLoaded(percentLoaded);
    event->bytesTotal = bytesTotal;
    event->bytesLoaded = bytesLoaded;
    dispatchEvent(event);
}

void LoadingItem::complete() {
    totalTime = Clock::runtimeMs();
    timeToDownload = double(totalTime - responseTime) / 1000;
    // Keeps the division below from dividing by zero: 51200 bytes that arrive within one
    // millisecond count as 500 kb/s.
    if (timeToDownload == 0) timeToDownload = 0.1;
    // The last progress report decides the size, which also replaces an unknown total.
    bytesTotal = bytesLoaded;
    bytesRemaining = 0;
    speed = BulkLoader::truncateNumber(bytesTotal / 1024.0 / timeToDownload);
    status = STATUS_FINISHED;
    isLoaded = true;
    dispatchEvent(BulkLoader::COMPLETE);
}

void LoadingItem::onError(const std::string& text) {
    constexpr int64_t pause = 300; // ms before the next try
    // Counts the failure before comparing: with `maxTries` 3, the first two failures each set a
    // timer and the third ends the item. `isLoading` stays true during the pause.
    if (++numTries >= maxTries) return fail(text);
    // A cleared status lets the next try report its start again; `VideoItem::onStart` checks for
    // that.
    status.clear();
    _nextTry = EventLoop::current().after(pause, bind(this, &LoadingItem::load));
}

void LoadingItem::fail(const std::string& text) {
    status = STATUS_ERROR;
    errorEvent = make<ErrorEvent>(BulkLoader::ERROR, text);
    // Sends a copy: a sent event refers to this item, and keeping it here would make a reference cycle.
    dispatchEvent(errorEvent->clone());
}

void LoadingItem::onLoaderProgress(ProgressEvent& event) { onProgress(event.bytesLoaded, event.bytesTotal); }
void LoadingItem::onLoaderComplete() { downloaded(_loader->data()); }
void LoadingItem::onLoaderError(ErrorEvent& event) { onError(event.text); }
// Bypasses `onError`, so this ends the item at once, whatever `maxTries` says.
void LoadingItem::onLoaderSecurityError(ErrorEvent& event) { fail(event.text); }

// --- Texts -------------------------------------------------------------------------------------------------------

std::string LoadingItem::toString() const {
    return "LoadingItem url: " + url->url + ", type:" + type + ", status: " + status;
}

std::string LoadingItem::getStats() const {
    return "Item url: " + url->url + "(s), total time: " + toPrecision(double(totalTime) / 1000, 3) +
           "(s), download time: " + toPrecision(timeToDownload, 3) + "(s), latency:" + toText(latency) +
           "(s), speed: " + toText(speed) + " kb/s, size: " + humanFiriendlySize();
}

std::string LoadingItem::humanFiriendlySize() const {
    // Rounds kilobytes up, so 1500 bytes read as 2 kb; from 1024 kb on the text is in mb.
    double kilobytes = bytesTotal / 1024.0;
    return kilobytes < 1024 ? toText(std::ceil(kilobytes)) + " kb" : toPrecision(kilobytes / 1024, 3) + " mb";
}

} // namespace qm
