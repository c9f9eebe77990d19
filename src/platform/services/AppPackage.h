#pragma once
#include "platform/core/Value.h"
#include "platform/loop/EventDispatcher.h"
#include "platform/services/Factory.h"
#include "platform/services/ServiceEvents.h"

/// This program as something that is loaded: reports "progress" once, then "complete", on later turns after its first
/// use. The setting "package.fault" plays "ioError" instead, or "missingFrame".
class AppPackage : public EventDispatcher {
public:
    static constexpr std::string_view PROGRESS = ProgressEvent::PROGRESS;
    static constexpr std::string_view COMPLETE = "complete";
    static constexpr std::string_view IO_ERROR = ErrorEvent::IO_ERROR;

    static AppPackage& instance();
    AppPackage();

    int framesLoaded() const { return framesLoaded_; }
    int totalFrames() const { return 2; }
    double bytesLoaded() const { return bytesLoaded_; }
    double bytesTotal() const { return bytesTotal_; }
    /// A token that means "this program"; workers are made from it.
    Ref<ByteArray> bytes() const;

    /// Classes that are found by name; each worker adds its own.
    using Arguments = std::vector<Value>;
    Factory<Object, const Arguments&> classes;
    Ref<Object> make(std::string_view className, const Arguments& arguments = {}) const;

private:
    void load();
    void finish();
    int framesLoaded_ = 1;
    double bytesLoaded_ = 0, bytesTotal_ = 0;
};
