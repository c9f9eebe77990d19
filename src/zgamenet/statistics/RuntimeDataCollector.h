#pragma once
#include "platform/core/Function.h"
#include "platform/core/Value.h"

#include <string>

namespace qm {

/// Usage statistics: counters in a service outside the client. About one worker in five sends its counts; nothing waits
/// for them, and failures are never heard of.
///
///     RuntimeDataCollector::count(Code::START_BATTLE, QMGameEngine::getDay());
///
/// Settings: "statistics.url", and "statistics.url.maltor" for edition 12; without one nothing is sent.
class RuntimeDataCollector {
public:
    /// Adds each value to the event's counter of that name; `condition` is a record with the event's "_id".
    static void IncData(const Value& condition, const Value& vals, bool mustUp = false);
    /// The same for one counter of an event.
    static void count(std::string_view id, const std::string& key, int32_t amount = 1) {
        IncData(Value::record({{"_id", id}}), Value::record({{key, amount}}));
    }
    static void pushData(const Value& condition, const Value& vals);
    /// The server named goods that the catalogue lacks. Always sent.
    static void missId(int32_t id);
    /// Posts a document that the logic worker has made.
    static void realExec(const std::string& text);

    /// Set by the logic worker, whose documents go to the render side with the next frame.
    static void setForward(Function<void(const std::string& document)> forward);
};

} // namespace qm
