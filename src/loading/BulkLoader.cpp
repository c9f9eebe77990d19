/*
 * Loads a set of items over a limited number of connections, the most urgent first. add() makes an
 * item, enter() listens to it and files it by priority, and loadNext() opens what canOpen()
 * allows. A completed, failed or paused item gives its connection back, which lets the next one
 * start. Once every item is loaded, onAllLoaded() works out the figures and sends the closing
 * events. The item list, the open connections, the loaded count and the total weight describe the
 * same items and have to be changed together.
 */
#include "loading/BulkLoader.h"

#include "loading/BulkLoaders.h"
#include "loading/BulkProgressEvent.h"
#include "loading/loadingtypes/LoadingItem.h"
#include "platform/core/Log.h"
#include "platform/loop/Clock.h"
#include "platform/services/UrlRequest.h"

#include <climits>
#include <cmath>
#include <tuple>

namespace qm {

// A null request becomes the empty text, which get() matches with nothing.
ItemKey::ItemKey(const Ref<UrlRequest>& request) : text_(request ? request->url : "") {}

// An empty name is replaced by a generated one, and a connection count of 0 or less by the
// default. weightPercent_ is not a number until tellProgress() first works it out.
BulkLoader::BulkLoader(std::string name, int numConnections, int level, bool unloadable)
    : logLevel(level),
      logFunction([](const std::string& line) { Log::debug(line); }),
      name_(name.empty() ? getUniqueName() : std::move(name)),
      unloadable_(unloadable),
      numConnections_(numConnections > 0 ? numConnections : DEFAULT_NUM_CONNECTIONS),
      weightPercent_(NAN) {
    id_ = BulkLoaders::s().enter(Ref(this));
}
BulkLoader::~BulkLoader() = default;

// The empty name is the mark that clear() leaves behind; the constructor does not accept one as it
// stands.
void BulkLoader::needUse() const {
    if (name_.empty()) throw Error("[BulkLoader] Cannot use an instance that has been cleared from memory (.clear())");
}

std::string BulkLoader::toString() const {
    return "[BulkLoader] name:" + name_ + ", itemsTotal: " + toText(itemsTotal()) +
           ", itemsLoaded: " + toText(itemsLoaded_);
}

// Lines below logLevel are dropped here, but the caller has built the words by then. Costly texts
// are therefore guarded at the call.
void BulkLoader::log(int level, std::initializer_list<std::string> words) const {
    if (level >= logLevel) logFunction("[BulkLoader] " + join(words, " "));
}

// --- Filling it --------------------------------------------------------------------------------------------------

Ref<LoadingItem> BulkLoader::add(const std::string& address, const Value& props) {
    auto request = make<UrlRequest>(stringSubstitutions ? substituteURLString(address, *stringSubstitutions) : address);
    Value headers = props["headers"];
    for (const auto& [header, value] : headers.members()) request->headers.emplace_back(header, value.toText());
    return add(request, props);
}

Ref<LoadingItem> BulkLoader::add(const Ref<UrlRequest>& request, const Value& props) {
    needUse();
    if (!request || request->url.empty()) throw ArgumentError("[BulkLoader] Cannot add an item with a null url");
    // The new options are ignored for a known id. The item is noted so that start() can send
    // COMPLETE once more if it is loaded already, for the sake of listeners that were added since.
    if (Ref<LoadingItem> known = get(props["id"].toText())) {
        log(LOG_WARNINGS, {"Add received an already added id: " + known->id + ", not adding a new item"});
        announcedAgain_.push_back(known);
        isFinished_ = false;
        return known;
    }
    // A type in the options wins over the one guessed from the address. An unknown type becomes
    // "text", so that the lookup of the maker below finds an entry.
    std::string type = props.has("type") ? toLower(props["type"].toText()) : guessType(request->url);
    if (!BulkLoaders::s().kinds.contains(type)) {
        log(LOG_WARNINGS, {"add received an unknown type:", type, "and will cast it to text"});
        type = "text";
    }
    ++additions_;
    Log::debug("type:" + type);
    // With 2 loaders counted in `made`, the fifth addition gets "2_5".
    std::string uid = toText(BulkLoaders::s().made) + "_" + toText(additions_);
    Ref<LoadingItem> item = BulkLoaders::s().kinds[type](request, type, uid, unloadable_);

    // Complaints about options are only logged; the item is added all the same. This has to come
    // before enter(), which reads the item's priority and weight.
    for (const std::string& complaint : item->_parseOptions(props)) log(LOG_WARNINGS, {complaint});
    if (allowsAutoIDFromFileName && !props.has("id")) {
        item->id = getFileName(request->url);
        log(LOG_WARNINGS,
            {"Adding automatic id from file name for item:", item->toString(), "( id= " + item->id + " )"});
    }
    log(LOG_VERBOSE, {"Added", item->toString()});
    item->addedTime = Clock::runtimeMs();
    item->additionIndex = additions_;
    enter(item);
    isFinished_ = false;
    // The transfer may be opened before the caller has the item in hand. While the loader is
    // paused, the item only waits in the list.
    if (!isPaused_) loadNext();
    return item;
}

// Higher priority first, then the earlier addition: priorities 5, 9, 5 added in this order are
// taken as second, first, third.
static bool isBefore(const Ref<LoadingItem>& a, const Ref<LoadingItem>& b) {
    return a->priority != b->priority ? a->priority > b->priority : a->additionIndex < b->additionIndex;
}

void BulkLoader::enter(const Ref<LoadingItem>& item) {
    // Counts the item before all other listeners run, and starts the next item once they have run.
    item->addEventListener(COMPLETE, bind(this, &BulkLoader::onItemCounted), false, INT_MAX);
    item->addEventListener(COMPLETE, bind(this, &BulkLoader::onItemComplete), false, INT_MIN);
    item->addEventListener(ERROR, bind(this, &BulkLoader::onItemError));
    item->addEventListener(OPEN, bind(this, &BulkLoader::onItemStarted));
    item->addEventListener(PROGRESS, bind(this, &BulkLoader::onItemProgress));
    // upper_bound() needs items_ to be in the order of isBefore(), and puts the new item behind
    // its equals.
    items_.insert(std::ranges::upper_bound(items_, item, isBefore), item);
    // The weight must stay the same until leave() subtracts it, or the total drifts.
    totalWeight_ += item->weight;
}

// Undoes enter(), but leaves the connection alone; callers also call release(). isLoaded must
// still be as the loader counted it, since itemsLoaded_ is lowered by it.
void BulkLoader::leave(const Ref<LoadingItem>& item) {
    std::erase(items_, item);
    std::erase(announcedAgain_, item);
    if (item->isLoaded) --itemsLoaded_;
    totalWeight_ -= item->weight;
    log(LOG_VERBOSE, {"Removing " + item->toString()});
    item->removeEventListener(COMPLETE, bind(this, &BulkLoader::onItemCounted));
    item->removeEventListener(COMPLETE, bind(this, &BulkLoader::onItemComplete));
    item->removeEventListener(ERROR, bind(this, &BulkLoader::onItemError));
    item->removeEventListener(OPEN, bind(this, &BulkLoader::onItemStarted));
    item->removeEventListener(PROGRESS, bind(this, &BulkLoader::onItemProgress));
    Log::debug("remove item:" + item->id);
}

void BulkLoader::sortItemsByPriority() { std::ranges::sort(items_, isBefore); }

// A key that holds an item matches that very item; a text matches an id or an address as it was
// written. If several items fit, the first in the list is returned.
Ref<LoadingItem> BulkLoader::get(const ItemKey& key) const {
    auto fits = [&key](const Ref<LoadingItem>& item) {
        if (key.item()) return item == key.item();
        return !key.text().empty() && (item->id == key.text() || item->parsedURL.rawString == key.text());
    };
    auto found = std::find_if(items_.begin(), items_.end(), fits);
    return found == items_.end() ? Ref<LoadingItem>() : *found;
}

// Relies on the front item having the highest priority. An empty list gives the smallest number,
// which no priority is below.
int32_t BulkLoader::highestPriority() const {
    return items_.empty() ? std::numeric_limits<int32_t>::min() : items_.front()->priority;
}

// --- Transfers ---------------------------------------------------------------------------------------------------

void BulkLoader::start(int withConnections) {
    if (withConnections > 0) numConnections_ = withConnections;
    // The list is emptied before the events go out, so a listener that adds a known id again
    // writes to a fresh list and not to the one being walked.
    for (const auto& item : std::exchange(announcedAgain_, {}))
        if (item->isLoaded) item->dispatchEvent(COMPLETE); // items still loading send it at their end
    // A running loader keeps its start time and its open connections; only free places are filled.
    if (isRunning_) {
        loadNext();
        return;
    }
    startTime_ = Clock::runtimeMs();
    connections_.clear();
    loadNext();
    isRunning_ = true;
    lastBytesCheck_ = 0;
    // speed() measures from here, so its first result covers the time since the start.
    lastSpeedCheck_ = startTime_;
    isPaused_ = false;
}

// Tries the given item first, then fills the free places from nextItem(). True means that there
// was an item to try, not that it was opened.
bool BulkLoader::loadNext(Ref<LoadingItem> item) {
    if (isFinished_) return false;
    if (!item) item = nextItem();
    if (!item) return false;
    for (; item; item = nextItem()) {
        isRunning_ = true;
        // nextItem() has tested this already; the test here is for an item that the caller handed
        // in.
        if (!canOpen(*item)) continue;
        // Entered before load(), so that an item that reports back at once already holds a
        // connection that release() can find.
        connections_[item->hostName()].push_back(item);
        item->load();
        log(LOG_INFO, {"Will load item:", item->toString()});
    }
    return true;
}

/// The most urgent item that can be opened now; items whose host is busy are skipped.
Ref<LoadingItem> BulkLoader::nextItem() {
    // A stopped item is passed over until its status is cleared, as resume() does.
    auto ready = [this](const Ref<LoadingItem>& item) {
        return !item->isLoading && item->status != LoadingItem::STATUS_STOPPED &&
               item->status != LoadingItem::STATUS_FINISHED && canOpen(*item);
    };
    auto found = std::find_if(items_.begin(), items_.end(), ready);
    return found == items_.end() ? Ref<LoadingItem>() : *found;
}

// Summed anew at each call, so there is no second counter to keep in step with connections_.
int BulkLoader::openCount() const {
    size_t count = 0;
    for (const auto& [host, open] : connections_) count += open.size();
    return static_cast<int>(count);
}

// Both limits have to leave room. With 2 allowed per host and 7 in all, a third item of one host
// waits although 5 connections are free.
bool BulkLoader::canOpen(const LoadingItem& item) const {
    auto host = connections_.find(item.hostName());
    int onHost = host == connections_.end() ? 0 : static_cast<int>(host->second.size());
    return onHost < maxConnectionsPerHost && openCount() < numConnections_;
}

// Tells whether the item held a connection; calling it for one that did not changes nothing. A
// host whose list becomes empty stays in the map and counts as 0.
bool BulkLoader::release(const Ref<LoadingItem>& item) {
    auto host = connections_.find(item->hostName());
    return host != connections_.end() && std::erase(host->second, item) > 0;
}

/// The open item to pause so that `instead` can load: lowest priority, then most bytes left, then added first.
Ref<LoadingItem> BulkLoader::leastUrgent(const LoadingItem& instead) const {
    // When the overall limit is reached, an item of any host may give way. Otherwise only the
    // host's own limit can be in the way, so only its items are considered.
    bool anyHost = openCount() >= numConnections_;
    Ref<LoadingItem> least;
    auto rank = [](const LoadingItem& item) {
        // The smallest tuple gives way. At equal priority, 500 bytes left rank as -500 and come
        // before 200 left, ranked as -200, so the item with more still to load is paused.
        return std::tuple(item.priority, -int64_t(item.bytesRemaining), item.additionIndex);
    };
    for (const auto& [host, open] : connections_)
        for (const auto& item : open)
            if ((anyHost || host == instead.hostName()) && (!least || rank(*item) < rank(*least))) least = item;
    return least;
}

// --- What items report -------------------------------------------------------------------------------------------

void BulkLoader::onItemStarted(Event& event) {
    log(LOG_INFO, {"Started loading", castTo<LoadingItem>(event.currentTarget)->toString()});
    dispatchEvent(Ref(&event));
}

void BulkLoader::onItemCounted() { ++itemsLoaded_; }

void BulkLoader::onItemComplete(Event& event) {
    Ref<LoadingItem> item = castTo<LoadingItem>(event.currentTarget);
    // The connection has to be free before loadNext() below, or its place could not be used for
    // the next item.
    release(item);
    log(LOG_INFO, {"Loaded ", item->toString()});
    // The list of what is left is built only if it will be logged.
    if (logLevel <= LOG_VERBOSE) {
        std::vector<std::string> left;
        for (const auto& other : getNotLoadedItems()) left.push_back(other->toString());
        log(LOG_VERBOSE, {"Items to load", join(left, ",")});
    }
    item->cleanListeners();
    contents_[item->url->url] = item->content;
    loadNext();
    if (allLoaded()) onAllLoaded();
}

void BulkLoader::onItemError(ErrorEvent& event) {
    Ref<LoadingItem> item = castTo<LoadingItem>(event.currentTarget);
    // The failed item stays in items_. As long as it is not marked as loaded, allLoaded() stays
    // false; removing it lets the rest finish.
    release(item);
    log(LOG_ERRORS, {"After " + toText(item->numTries) + " I am giving up on " + item->url->url});
    log(LOG_ERRORS, {"Error loading", item->toString(), event.text});
    loadNext();
    dispatchEvent(Ref<Event>(&event));
}

// True for an empty list too, so taking out the last item can also end the run.
bool BulkLoader::allLoaded() const {
    return std::all_of(items_.begin(), items_.end(), [](const auto& item) { return item->isLoaded; });
}

void BulkLoader::onAllLoaded() {
    // The closing events go out once per run; add() and reload() clear the flag for another.
    if (isFinished_) return;
    auto figures = [this](std::string_view type) {
        auto event = make<BulkProgressEvent>(type);
        event->setInfo(bytesLoaded_, bytesTotal_, bytesTotalCurrent_, itemsLoaded_, itemsTotal(), weightPercent_);
        return event;
    };
    // Both events take their figures before either is sent, so a listener to the first cannot
    // alter what the second says.
    auto progress = figures(PROGRESS), complete = figures(COMPLETE);
    isRunning_ = false;
    // In seconds, and needed by computeStats(), which divides by it.
    totalTime = truncateNumber(double(Clock::runtimeMs() - startTime_) / 1000);
    computeStats();
    connections_.clear();
    if (logLevel <= LOG_VERBOSE) log(LOG_VERBOSE, {getStats()});
    isFinished_ = true; // set before the events are sent, as a listener that removes an item calls this function again
    log(LOG_INFO, {"Finished all"});
    dispatchEvent(progress);
    dispatchEvent(complete);
}

// --- Figures -----------------------------------------------------------------------------------------------------

void BulkLoader::onItemProgress() { tellProgress(); }

// Stores the figures of all items before sending them, so a listener that asks the loader finds
// the same numbers. speed() and onAllLoaded() use these stored values.
void BulkLoader::tellProgress() {
    Ref<BulkProgressEvent> event = progressOf(items_);
    bytesLoaded_ = toInt32(event->bytesLoaded);
    bytesTotal_ = toInt32(event->bytesTotal);
    bytesTotalCurrent_ = event->bytesTotalCurrent;
    weightPercent_ = event->weightPercent();
    percentLoaded_ = event->percentLoaded();
    loadedRatio_ = event->ratioLoaded();
    dispatchEvent(event);
}

Ref<BulkProgressEvent> BulkLoader::getProgressForItems(const std::vector<ItemKey>& keys) {
    Items named;
    for (const ItemKey& key : keys)
        if (Ref<LoadingItem> item = get(key)) named.push_back(item);
    // The loader's own byte figures restart from zero here and are filled again by the next
    // tellProgress(). Keys that fit no item have been left out.
    bytesTotal_ = bytesTotalCurrent_ = bytesLoaded_ = 0;
    return progressOf(named);
}

Ref<BulkProgressEvent> BulkLoader::progressOf(const Items& items) const {
    int64_t loaded = 0, total = 0; // 64 bits: an item of unknown size counts as the largest 32-bit number
    int known = 0, finished = 0;
    double weights = 0, weighted = 0;
    for (const auto& item : items) {
        // Every item's weight counts, even before it has begun, so the share does not jump back
        // when a later item starts.
        weights += item->weight;
        if (item->status.empty() || item->status == LoadingItem::STATUS_ERROR) continue;
        ++known;
        loaded += item->bytesLoaded;
        total += item->bytesTotal;
        // Weights 1 and 3, the first item complete and the second at 50 of 200 bytes: (1 + 0.75) /
        // 4 = 0.4375. The test keeps a size of 0 from being divided by.
        if (item->bytesTotal > 0) weighted += double(item->bytesLoaded) / item->bytesTotal * item->weight;
        if (item->status == LoadingItem::STATUS_FINISHED) ++finished;
    }
    int count = static_cast<int>(items.size());
    auto held = [](int64_t bytes) { return static_cast<int32_t>(std::min<int64_t>(bytes, INT32_MAX)); };
    // The total stays 0 until every item has a status other than an error, since a partial sum
    // would pass for the whole.
    int32_t allBytes = known == count ? held(total) : 0;
    auto event = make<BulkProgressEvent>(PROGRESS);
    event->setInfo(held(loaded), allBytes, allBytes, finished, count, weights > 0 ? weighted / weights : 0);
    return event;
}

// Kilobytes per second since the previous call, not since the start: 512000 more bytes after 2000
// ms give 500 / 2 = 250. Each call moves the marks, so two callers shorten each other's span.
// Within the same millisecond the result is 0.
int32_t BulkLoader::speed() {
    int64_t now = Clock::runtimeMs(), elapsed = now - lastSpeedCheck_;
    int32_t kilobytes = (bytesLoaded_ - lastBytesCheck_) / 1024;
    lastSpeedCheck_ = now;
    lastBytesCheck_ = bytesLoaded_;
    return elapsed > 0 ? toInt32(kilobytes / (double(elapsed) / 1000)) : 0;
}

void BulkLoader::computeStats() {
    double latencies = 0, bytes = 0, count = 0;
    for (const auto& item : items_) {
        if (!item->isLoaded || item->status == LoadingItem::STATUS_ERROR) continue;
        ++count;
        latencies += item->latency;
        bytes += item->bytesTotal;
    }
    // speedTotal_ is the rate of the whole run and speedAvg that rate divided by the number of
    // items: 2048 KB in 4 seconds with 8 items give 512 and 64.
    speedTotal_ = bytes / 1024 / totalTime;
    avgLatency = latencies / count;
    speedAvg = speedTotal_ / count;
}

// Only reads what onAllLoaded() and computeStats() have stored, so it has to be called after them
// to show the current run.
std::string BulkLoader::getStats() const {
    const std::string line(36, '*');
    std::vector<std::string> report = {"\n" + line,
                                       "All items loaded(" + toText(itemsTotal()) + ")",
                                       "Total time(s):       " + toText(totalTime),
                                       "Average latency(s):  " + toText(truncateNumber(avgLatency)),
                                       "Average speed(kb/s): " + toText(truncateNumber(speedAvg)),
                                       "Median speed(kb/s):  " + toText(truncateNumber(speedTotal_)),
                                       "KiloBytes total:     " + toText(truncateNumber(bytesTotal_ / 1024.0))};
    for (const auto& item : items_) report.push_back("\t" + item->getStats());
    report.push_back(line);
    return join(report, "\n");
}

// --- Taking out --------------------------------------------------------------------------------------------------

bool BulkLoader::remove(const ItemKey& key, bool internalCall) {
    Ref<LoadingItem> item = get(key);
    if (!item) return false;
    try {
        // The loader lets go of the item before destroy(), so nothing that destroy() sends reaches
        // the handlers above. The local reference keeps the item alive meanwhile.
        leave(item);
        release(item);
        contents_.erase(item->url->url);
        item->destroy();
    } catch (const std::exception& error) {
        log(LOG_ERRORS, {"Error while removing item from key:" + key.text(), error.what()});
        return false;
    }
    // removeAll() stops here for each item, so emptying the loader sends neither progress nor
    // completion.
    if (internalCall) return true;
    tellProgress();
    // The item taken out may have been the last one that was not loaded.
    if (allLoaded()) onAllLoaded();
    return true;
}

void BulkLoader::removeAll() {
    for (const auto& item : items()) remove(item, true);
    Log::debug("remove all:" + name_);
    // Cleared once more because remove() breaks off when an item throws, which can leave its
    // content or connection behind.
    items_.clear();
    contents_.clear();
    connections_.clear();
    percentLoaded_ = weightPercent_ = loadedRatio_ = 0;
}

// Ends the loader's use: with the name gone, add() throws. The name is emptied only after
// removeAll(), which still logs it.
void BulkLoader::clear() {
    removeAll();
    BulkLoaders::s().leave(std::exchange(name_, ""));
}

// Returns a list of its own, so callers may remove or resume items while they walk through it.
BulkLoader::Items BulkLoader::withStatus(std::string_view status) const {
    Items found = items_;
    std::erase_if(found, [status](const auto& item) { return item->status != status; });
    return found;
}
std::vector<Ref<LoadingItem>> BulkLoader::getFailedItems() const { return withStatus(LoadingItem::STATUS_ERROR); }
std::vector<Ref<LoadingItem>> BulkLoader::getNotLoadedItems() const {
    Items found = items_;
    std::erase_if(found, [](const auto& item) { return item->status == LoadingItem::STATUS_FINISHED; });
    return found;
}

// Each remove() reports progress and may end the run, if the failed items were all that was
// missing. In that case loadNext() does nothing.
int BulkLoader::removeFailedItems() {
    Items failed = getFailedItems();
    for (const auto& item : failed) remove(item);
    loadNext();
    return static_cast<int>(failed.size());
}

bool BulkLoader::removePausedItems() {
    Items paused = withStatus(LoadingItem::STATUS_STOPPED);
    for (const auto& item : paused) remove(item);
    loadNext();
    return !paused.empty();
}

// --- Steering ----------------------------------------------------------------------------------------------------

bool BulkLoader::pause(const ItemKey& key, bool loadsNext) {
    Ref<LoadingItem> item = get(key);
    if (!item) return false;
    if (item->status != LoadingItem::STATUS_FINISHED) {
        item->stop();
        log(LOG_INFO, {"STOPPED ITEM:", item->toString()});
    }
    // The result tells whether a connection became free, not whether the item was found: pausing
    // an item that was still waiting gives false.
    bool wasOpen = release(item);
    if (loadsNext) loadNext();
    return wasOpen;
}

void BulkLoader::pauseAll() {
    for (const auto& item : items()) pause(item);
    isRunning_ = false;
    // From now on add() only files new items, until start() or resume() lifts the pause.
    isPaused_ = true;
    log(LOG_INFO, {"Stopping all items"});
}

bool BulkLoader::resume(const ItemKey& key) {
    // Resuming a single item lifts the pause of the whole loader, so later additions start by
    // themselves again.
    isPaused_ = false;
    Ref<LoadingItem> item = get(key);
    if (!item || item->status != LoadingItem::STATUS_STOPPED) return false;
    // Without a status the item is a candidate for nextItem() again. It starts when its turn
    // comes, which may be after this call has returned true.
    item->status.clear();
    loadNext();
    return true;
}

bool BulkLoader::resumeAll() {
    log(LOG_VERBOSE, {"Resuming all items"});
    Items paused = withStatus(LoadingItem::STATUS_STOPPED);
    for (const auto& item : paused) resume(item);
    loadNext();
    return !paused.empty();
}

bool BulkLoader::loadNow(const ItemKey& key) {
    Ref<LoadingItem> item = get(key);
    if (!item) return false;
    // An item that is loading but has no status yet counts as under way, so it is not opened
    // twice.
    bool opening = item->isLoading && item->status.empty();
    if (opening || item->status == LoadingItem::STATUS_FINISHED || item->status == LoadingItem::STATUS_STARTED)
        return true;
    if (!canOpen(*item)) {
        if (Ref<LoadingItem> waits = leastUrgent(*item)) {
            pause(waits);
            // The displaced item is only put back, not stopped for good: with its status cleared,
            // nextItem() picks it up again once there is room.
            waits->status.clear();
        }
    }
    item->priority = highestPriority();
    loadNext(item);
    return true;
}

bool BulkLoader::reload(const ItemKey& key) {
    Ref<LoadingItem> item = get(key);
    if (!item) return false;
    // Has to come before isLoaded is reset below, or itemsLoaded_ would go on counting the old
    // transfer. The old content stays in contents_ until the new one replaces it.
    leave(item);
    release(item);
    item->stop();
    item->cleanListeners();
    item->status.clear();
    item->isLoaded = item->isLoading = false;
    item->numTries = 0;
    // loadNext() refuses to open anything while this is set.
    isFinished_ = false;
    item->addedTime = Clock::runtimeMs();
    item->additionIndex = additions_++;
    enter(item);
    loadNow(item);
    return true;
}

bool BulkLoader::changeItemPriority(const ItemKey& key, int32_t priority) {
    Ref<LoadingItem> item = get(key);
    if (!item) return false;
    item->priority = priority;
    // enter() and highestPriority() read the list as sorted. Open transfers go on; the new order
    // counts when the next item is chosen.
    sortItemsByPriority();
    return true;
}

void BulkLoader::checkLoadingState() {
    for (const auto& item : items()) item->checkLoadingItem();
}

} // namespace qm
