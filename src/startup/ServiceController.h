#pragma once
#include "platform/services/NativeExtension.h"

namespace qm {

/// The host system's service that updates the resource package and delivers push notifications. The callbacks have to
/// be there before the first question.
class ServiceController : public Object {
public:
    static ServiceController& instance();
    ServiceController(); // throws when the host has no such service

    void checkUpdateService(const std::string& url); // of the package's version file
    void startPushNotiService(const std::string& appKey);
    void stopPushNotiService();

    Function<void()> noUpdate, startUpdate, updateFail;
    Function<void(int32_t)> progressNum;
    Function<void(const std::string&)> getConfigVersion, traceToConsole;

private:
    void onStatus(StatusEvent& event);
    Ref<NativeExtension> extension_;
};

} // namespace qm
