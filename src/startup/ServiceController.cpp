/*
 * Passes requests on to a native extension and turns the extension's status events into calls of
 * the function members. The constructor throws if the extension can't be created, so the methods
 * needn't test for it. Requests and events are traced first, which makes `traceToConsole` the
 * member needed earliest.
 */
#include "startup/ServiceController.h"

#include "platform/core/PerWorker.h"

namespace qm {

ServiceController& ServiceController::instance() { return perWorker<ServiceController>(); }

ServiceController::ServiceController() : extension_(NativeExtension::create("com.vd.mobile")) {
    if (!extension_) throw Error("service native extension is not available");
    extension_->addEventListener(NativeExtension::STATUS, bind(this, &ServiceController::onStatus));
}

void ServiceController::checkUpdateService(const std::string& url) {
    traceToConsole("start checkUpdateService\t" + url);
    extension_->call("checkUpdate", {url});
}

void ServiceController::startPushNotiService(const std::string& appKey) {
    traceToConsole("start pushNotiService");
    extension_->call("pushNoti", {true, appKey});
}

void ServiceController::stopPushNotiService() {
    traceToConsole("stop pushNotiService");
    extension_->call("pushNoti", {false});
}

// The event's `level` carries the argument: code "progressNum" with level "40" calls
// `progressNum(40)`. A code that isn't listed is traced and otherwise ignored.
void ServiceController::onStatus(StatusEvent& event) {
    traceToConsole(event.code + "\t" + event.level);
    if (event.code == "noUpdate") noUpdate();
    else if (event.code == "startUpdate") startUpdate();
    else if (event.code == "progressNum") progressNum(toInt32(event.level));
    else if (event.code == "updateFail") updateFail();
    else if (event.code == "getConfigVersion") getConfigVersion(event.level);
}

} // namespace qm
