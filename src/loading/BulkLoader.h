#pragma once
#include "platform/core/Value.h"
#include "platform/data/Xml.h"
#include "platform/loop/EventDispatcher.h"
#include "platform/services/ServiceEvents.h"

#include <map>
#include <optional>
#include <unordered_map>

class Bitmap;
class Clip;
class Picture;
class Sprite;
class StreamedSound;
class UrlRequest;

namespace qm {

class BulkProgressEvent;
class LoadingItem;
class VideoStream;

/// Names an item of a loader: by the item itself, its id, its address as it was added, or a request with that address.
class ItemKey {
public:
    ItemKey(std::string_view text) : text_(text) {}
    ItemKey(const std::string& text) : text_(text) {}
    ItemKey(const char* text) : text_(text) {}
    ItemKey(const Ref<LoadingItem>& item) : item_(item) {}
    ItemKey(const Ref<UrlRequest>& request);

    const std::string& text() const { return text_; }
    const Ref<LoadingItem>& item() const { return item_; }

private:
    std::string text_;
    Ref<LoadingItem> item_;
};

/// Loads a set of addresses, several at a time. Sends "open" for each item, "progress" for the whole set, "error" when
/// an item has failed for good, and "complete" once all items are loaded. A failed item stays in the loader, and
/// "complete" isn't sent before the item is removed.
///
///     auto loader = LoadManager::createLoader("map");
///     loader->add(address, Value::record({{"id", "model"}, {"weight", 5}, {"type", "cache"}}));
///     loader->addEventListener("complete", bind(this, &Maps::onComplete));
///     loader->start();
class BulkLoader : public EventDispatcher {
public:
    static constexpr std::string_view PROGRESS = "progress", COMPLETE = "complete", OPEN = "open", ERROR = "error",
                                      HTTP_STATUS = "httpStatus", SECURITY_ERROR = "securityError",
                                      CAN_BEGIN_PLAYING = "canBeginPlaying";
    // Kinds of items; `add` also knows "nocache", "config" and "cacheimage".
    static constexpr const char *TYPE_IMAGE = "image", *TYPE_TIMECLIP = "timeclip", *TYPE_XML = "xml",
                                *TYPE_VIDEO = "video", *TYPE_SOUND = "sound", *TYPE_TEXT = "text",
                                *TYPE_BINARY = "binary", *TYPE_CUSTOM = "custom", *TYPE_CACHE_BINARY = "cache";
    static constexpr int DEFAULT_NUM_CONNECTIONS = 12;
    // Log lines below a loader's `logLevel` are not written.
    static constexpr int LOG_VERBOSE = 0, LOG_INFO = 2, LOG_WARNINGS = 3, LOG_ERRORS = 4, LOG_SILENT = 10,
                         DEFAULT_LOG_LEVEL = LOG_ERRORS;

    /// Throws when the name is taken. With "" the loader gets a generated name.
    explicit BulkLoader(std::string name = "", int numConnections = DEFAULT_NUM_CONNECTIONS,
                        int logLevel = DEFAULT_LOG_LEVEL, bool unloadable = false);
    ~BulkLoader() override;

    // --- Filling it ----------------------------------------------------------------------------------------------
    /// `props`: a record of "id", "type" (else guessed from the address), "priority", "weight", "maxTries", "headers"
    /// (a record), "preventCache". For a known id it returns the existing item, for which the next `start` sends
    /// "complete" again.
    Ref<LoadingItem> add(const std::string& address, const Value& props = {});
    Ref<LoadingItem> add(const Ref<UrlRequest>& request, const Value& props = {});
    void start(int withConnections = -1);
    Ref<LoadingItem> get(const ItemKey& key) const; // empty when there is none
    bool hasItem(const ItemKey& key, bool searchAll = true) const;

    // --- Loaded contents; empty before they are loaded, or if of another kind ------------------------------------
    // `clearMemory` also removes the item
    Value getContent(const ItemKey& key, bool clearMemory = false);
    Ref<ByteArray> getBinary(const ItemKey& key, bool clearMemory = false);
    Xml getXML(const ItemKey& key, bool clearMemory = false);
    std::string getText(const ItemKey& key, bool clearMemory = false);
    Ref<StreamedSound> getSound(const ItemKey& key, bool clearMemory = false);
    Ref<Picture> getBitmap(const ItemKey& key, bool clearMemory = false);
    Ref<Bitmap> getBitmapData(const ItemKey& key, bool clearMemory = false);
    Ref<Clip> getTimeclip(const ItemKey& key, bool clearMemory = false);
    Ref<Sprite> getSprite(const ItemKey& key, bool clearMemory = false);
    Ref<VideoStream> getVideoStream(const ItemKey& key, bool clearMemory = false);
    Value getVideoStreamMetaData(const ItemKey& key, bool clearMemory = false);
    Value getSerializedData(const ItemKey& key, bool clearMemory, const Function<Value(const Value&)>& decode);
    int getHttpStatus(const ItemKey& key) const; // -1 for none

    // --- Removing items ------------------------------------------------------------------------------------------
    /// `internalCall`: sends no events.
    bool remove(const ItemKey& key, bool internalCall = false);
    void removeAll();
    void clear(); // for good: its name is free again, and it can't be used any more
    bool removePausedItems();
    int removeFailedItems();
    std::vector<Ref<LoadingItem>> getFailedItems() const, getNotLoadedItems() const;

    // --- Steering; false when there is no such item, or nothing to pause or resume -------------------------------
    bool pause(const ItemKey& key, bool loadsNext = false);
    void pauseAll();
    bool resume(const ItemKey& key);
    bool resumeAll();
    bool loadNow(const ItemKey& key); // interrupts the least urgent item if no connection is free
    bool reload(const ItemKey& key);
    bool changeItemPriority(const ItemKey& key, int32_t priority);
    void sortItemsByPriority();
    void checkLoadingState(); // completes items whose bytes have all arrived

    // --- Progress and state --------------------------------------------------------------------------------------
    Ref<BulkProgressEvent> getProgressForItems(const std::vector<ItemKey>& keys);
    const std::string& name() const { return name_; } // "" after `clear`
    int id() const { return id_; }                    // loaders are numbered from 1
    /// Where `CacheBinaryItem`s put their data. True: they keep the data themselves; false: into the global `Symbols`.
    bool unloadable() const { return unloadable_; }
    int numConnections() const { return numConnections_; }
    const std::unordered_map<std::string, Value>& contents() const { return contents_; } // by address
    std::vector<Ref<LoadingItem>> items() const { return items_; }                       // in the order of the queue
    int itemsTotal() const { return static_cast<int>(items_.size()); }
    int itemsLoaded() const { return itemsLoaded_; }
    void setItemsLoaded(int count) { itemsLoaded_ = count; }
    int32_t totalWeight() const { return totalWeight_; }
    int32_t bytesTotal() const { return bytesTotal_; }
    int32_t bytesLoaded() const { return bytesLoaded_; }
    int32_t bytesTotalCurrent() const { return bytesTotalCurrent_; }
    double percentLoaded() const { return percentLoaded_; }
    double weightPercent() const { return weightPercent_; }
    double loadedRatio() const { return loadedRatio_; }
    bool isRunning() const { return isRunning_; }
    bool isFinished() const { return isFinished_; }
    int32_t highestPriority() const;
    int32_t speed(); // kilobytes per second since the last call
    double avgLatency = 0, speedAvg = 0, totalTime = 0;
    std::string getStats() const;
    std::string toString() const;

    // --- Settings ------------------------------------------------------------------------------------------------
    int maxConnectionsPerHost = 2;
    int logLevel;
    bool allowsAutoIDFromFileName = false;
    std::optional<std::map<std::string, std::string>> stringSubstitutions; // for "{name}" in addresses
    Function<void(const std::string&)> logFunction;

    // --- All loaders of this worker ------------------------------------------------------------------------------
    static std::string getUniqueName();
    static Ref<BulkLoader> createUniqueNamedLoader(int numConnections = DEFAULT_NUM_CONNECTIONS,
                                                   int logLevel = DEFAULT_LOG_LEVEL, bool unloadable = false);
    static Ref<BulkLoader> getLoader(const std::string& name);
    static Ref<BulkLoader> whichLoaderHasItem(const ItemKey& key);
    static void removeAllLoaders();
    static void pauseAllLoaders();

    // --- Kinds of items ------------------------------------------------------------------------------------------
    using ItemMaker = Function<Ref<LoadingItem>(const Ref<UrlRequest>& url, const std::string& type,
                                                const std::string& uid, bool unloadable)>;
    static bool registerNewType(std::string_view extension, std::string_view atType, const ItemMaker& withClass = {});
    static std::string guessType(std::string_view address);

    // --- Texts and figures ---------------------------------------------------------------------------------------
    static std::string substituteURLString(std::string_view raw, const std::map<std::string, std::string>& values);
    static std::string getFileName(std::string_view text, bool allowExtension = false);
    static double truncateNumber(double value, int decimals = 2); // rounded, halves upwards

private:
    using Items = std::vector<Ref<LoadingItem>>;

    // --- The queue -----------------------------------------------------------------------------------------------
    void enter(const Ref<LoadingItem>& item);
    void leave(const Ref<LoadingItem>& item);
    bool allLoaded() const;
    Items withStatus(std::string_view status) const;

    // --- Transfers -----------------------------------------------------------------------------------------------
    bool loadNext(Ref<LoadingItem> item = {});
    Ref<LoadingItem> nextItem();
    bool canOpen(const LoadingItem& item) const;
    int openCount() const;
    bool release(const Ref<LoadingItem>& item);
    Ref<LoadingItem> leastUrgent(const LoadingItem& instead) const;

    // --- What items report ---------------------------------------------------------------------------------------
    void onItemStarted(Event& event);
    void onItemProgress();
    void onItemCounted();
    void onItemComplete(Event& event);
    void onItemError(ErrorEvent& event);
    void onAllLoaded();

    // --- Figures -------------------------------------------------------------------------------------------------
    Ref<BulkProgressEvent> progressOf(const Items& items) const;
    void tellProgress();
    void computeStats();

    Value take(const ItemKey& key, bool clearMemory, std::string_view kind, bool (*fits)(const Value&));
    template <class T>
    Ref<T> takeObject(const ItemKey& key, bool clearMemory, std::string_view kind);
    void needUse() const; // throws after `clear`
    void log(int level, std::initializer_list<std::string> words) const;

    std::string name_;
    int id_ = 0;
    bool unloadable_;
    int numConnections_;
    int32_t additions_ = 0;
    std::unordered_map<std::string, Items> connections_; // open items by host

    Items items_; // by urgency
    std::unordered_map<std::string, Value> contents_;
    Items announcedAgain_;

    bool isRunning_ = false, isFinished_ = false, isPaused_ = true;
    int itemsLoaded_ = 0;
    int32_t totalWeight_ = 0;
    int32_t bytesTotal_ = 0, bytesTotalCurrent_ = 0, bytesLoaded_ = 0;
    double percentLoaded_ = 0, loadedRatio_ = 0, weightPercent_;
    double speedTotal_ = 0;
    int64_t startTime_ = 0, lastSpeedCheck_ = 0;
    int32_t lastBytesCheck_ = 0;
};

} // namespace qm
