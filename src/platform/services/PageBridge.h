#pragma once
#include "platform/core/Function.h"
#include "platform/core/Value.h"

/// The page that hosts the client. There is none here: calls do nothing, questions are answered with nothing.
namespace PageBridge {
inline bool available() { return false; }
template <class... A>
Value call(std::string_view, const A&...) {
    return {};
}
inline void addCallback(std::string_view, const Function<Value(const Value&)>&) {}
inline std::string location() { return ""; }
} // namespace PageBridge
