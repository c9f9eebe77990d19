#pragma once
#include "platform/loop/EventDispatcher.h"
#include "platform/services/ServiceEvents.h"
#include "platform/services/UrlRequest.h"

/// Loads one address at a time: http, https, and "file://" below the storage folder's "files" or a root that
/// the setting "files.roots" names (several are joined by ":"). Events: "open", "httpStatus", "progress", then one of
/// "complete", "ioError" and "securityError", always on later turns. A running load keeps its loader alive; `close` and
/// `load` may be called from any of the handlers.
class UrlLoader : public EventDispatcher {
public:
    static constexpr std::string_view OPEN = "open";
    static constexpr std::string_view PROGRESS = ProgressEvent::PROGRESS;
    static constexpr std::string_view HTTP_STATUS = HttpStatusEvent::HTTP_STATUS;
    static constexpr std::string_view COMPLETE = "complete";
    static constexpr std::string_view IO_ERROR = ErrorEvent::IO_ERROR;
    static constexpr std::string_view SECURITY_ERROR = ErrorEvent::SECURITY_ERROR;

    UrlLoader();
    ~UrlLoader() override;

    void load(const Ref<UrlRequest>& request); // ends a load that is still running
    void load(const std::string& address) { load(make<UrlRequest>(address)); }
    void close(); // no more events

    /// What has arrived; also after an "ioError" by status. Empty before the first load.
    const Ref<ByteArray>& data() const { return data_; }
    std::string text() const; // as valid UTF-8, without byte order mark
    double bytesLoaded() const { return bytesLoaded_; }
    double bytesTotal() const { return bytesTotal_; } // 0: unknown; at "complete" the true size
    int httpStatus() const { return httpStatus_; }    // 0: none

private:
    friend class Web;
    Ref<ByteArray> data_;
    double bytesLoaded_ = 0, bytesTotal_ = 0;
    int httpStatus_ = 0;
    uint64_t transfer_ = 0; // the running load
};
