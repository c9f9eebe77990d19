#pragma once
#include "loading/utils/SmartURL.h"
#include "platform/core/Value.h"
#include "platform/loop/EventDispatcher.h"
#include "platform/services/ServiceEvents.h"

class UrlLoader;
class UrlRequest;

namespace qm {

/// Loads one address of a `BulkLoader`, tries again when that fails, and makes `content` from the bytes. Sends "open",
/// "httpStatus", "progress", then "complete" or "error" once. Subclasses differ in the content that they make.
class LoadingItem : public EventDispatcher {
public:
    static constexpr std::string_view STATUS_STARTED = "started", STATUS_FINISHED = "finished", STATUS_ERROR = "error",
                                      STATUS_STOPPED = "stopped";

    LoadingItem(const Ref<UrlRequest>& url, std::string type, std::string uid, bool unloadable = false);
    ~LoadingItem() override;

    // --- What its loader calls -----------------------------------------------------------------------------------
    /// Takes the options of `BulkLoader::add` and gives back complaints about those that it doesn't know.
    std::vector<std::string> _parseOptions(const Value& props);
    void load();
    void stop(); // does nothing if the item has completed
    virtual void cleanListeners();
    virtual void destroy();
    /// Completes an item whose bytes have all arrived, in case the download hasn't reported its end.
    virtual void checkLoadingItem() {}

    // --- What it is ----------------------------------------------------------------------------------------------
    Ref<UrlRequest> url;
    const SmartURL parsedURL;
    const std::string type; // its kind, such as "image" or "cache"
    const std::string uid;
    const bool unloadable; // a `CacheBinaryItem` keeps its bundle's data itself, instead of in the global `Symbols`
    std::string id;
    int32_t priority = 0, weight = 1, maxTries = 3;
    bool preventCache = false;
    const std::string& hostName() const { return parsedURL.host; }
    virtual bool isVideo() const { return false; }
    virtual bool isSound() const { return false; }
    virtual bool isText() const { return false; }
    virtual bool isXML() const { return false; }
    virtual bool isImage() const { return false; }
    virtual bool isTimeclip() const { return false; }
    virtual bool isLoader() const { return false; }
    virtual bool isStreamable() const { return false; } // the content can be used while it is still loading

    // --- Progress ------------------------------------------------------------------------------------------------
    std::string status; // "" before it opens
    bool isLoaded = false, isLoading = false;
    int32_t numTries = 0; // failed tries
    int32_t httpStatus = -1;
    Value content;
    Ref<ErrorEvent> errorEvent; // the error that ended it
    int32_t bytesTotal = -1, bytesLoaded = 0, bytesRemaining = UNKNOWN_SIZE;
    double percentLoaded = 0, weightPercentLoaded = 0;

    // --- When: ms of the process' clock, spans in seconds --------------------------------------------------------
    int32_t additionIndex = 0;
    int64_t addedTime = 0, startTime = 0, responseTime = 0, totalTime = 0;
    double latency = 0, timeToDownload = 0;
    double speed = 0; // kilobytes a second

    std::string toString() const;
    std::string getStats() const;

    static constexpr int32_t UNKNOWN_SIZE = INT32_MAX;

protected:
    virtual std::vector<std::string_view> specificAvailableProps() const { return {}; }
    virtual void takeProps(const Value&) {}

    // --- The download; kinds that load in another way replace these three ----------------------------------------
    virtual void open();
    virtual void close();
    virtual void downloaded(const Ref<ByteArray>& bytes) = 0; // makes the content, then calls `complete`

    // --- What a download reports ---------------------------------------------------------------------------------
    void onStarted(Event& event);
    void onProgress(double loaded, double total);
    void onError(const std::string& text); // tries again, up to `maxTries` times in all
    void fail(const std::string& text);    // ends the item with "error"
    void onHttpStatus(HttpStatusEvent& event);
    void complete();

    Ref<UrlLoader> _loader;

private:
    uint64_t _nextTry = 0; // timer of the next try
    void onLoaderProgress(ProgressEvent& event);
    void onLoaderComplete();
    void onLoaderError(ErrorEvent& event);
    void onLoaderSecurityError(ErrorEvent& event);
    std::string humanFiriendlySize() const;
};

} // namespace qm
