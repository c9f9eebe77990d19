/*
 * Plays an update check as a chain of turns on the event loop. `call` posts `checkUpdate`, which
 * reports a version and posts the outcome that the settings choose; a started update then goes on
 * by timer, and each answer leaves through `report` as an event.
 */
#include "platform/services/NativeExtension.h"

#include "platform/loop/EventLoop.h"
#include "platform/services/Settings.h"

namespace {
constexpr int PROGRESS_STEP = 10;
constexpr int64_t PROGRESS_EVERY_MS = 100;
} // namespace

Ref<NativeExtension> NativeExtension::create(std::string_view id) {
    return id == "com.vd.mobile" ? make<NativeExtension>() : Ref<NativeExtension>();
}

Value NativeExtension::call(std::string_view name, const std::vector<Value>&) {
    // Other names are accepted and do nothing.
    if (name == "checkUpdate") EventLoop::current().post(hold(this, &NativeExtension::checkUpdate));
    return {};
}

void NativeExtension::checkUpdate() {
    std::string played = Settings::text("extension.update").value_or("none");
    if (played == "silent") return;
    report("getConfigVersion", Settings::text("extension.configVersion").value_or("2"));
    EventLoop::current().post([self = Ref(this), played] {
        if (played == "fail") return self->report("updateFail");
        if (played != "start") return self->report("noUpdate");
        self->report("startUpdate");
        self->reportProgress(0);
    });
}

// Reports 0, 10 and so on up to 100: eleven events over about a second. The captured `Ref` keeps
// the object alive between them.
void NativeExtension::reportProgress(int percent) {
    report("progressNum", toText(percent));
    if (percent >= 100) return;
    EventLoop::current().after(PROGRESS_EVERY_MS,
                               [self = Ref(this), percent] { self->reportProgress(percent + PROGRESS_STEP); });
}

void NativeExtension::report(std::string code, std::string level) {
    dispatchEvent(::make<StatusEvent>(std::move(code), std::move(level)));
}
