#pragma once
#include "platform/core/Value.h"
#include "platform/loop/EventDispatcher.h"
#include "platform/services/ServiceEvents.h"

/// Extensions of the host system. "com.vd.mobile" updates the resource package and takes push notifications; here it is
/// a stand-in that finds nothing to update. The setting "extension.update" plays the others: "start" an update that
/// runs through, "fail" one that fails, "silent" no answer at all; "extension.configVersion" is the version it reports.
class NativeExtension : public EventDispatcher {
public:
    static constexpr std::string_view STATUS = StatusEvent::STATUS;

    /// Empty when there is no such extension.
    static Ref<NativeExtension> create(std::string_view id);

    /// "checkUpdate" (address) and "pushNoti" (on, key); answers come as "status" events on later turns.
    Value call(std::string_view name, const std::vector<Value>& arguments = {});

private:
    void checkUpdate();
    void report(std::string code, std::string level = "");
    void reportProgress(int percent);
};
