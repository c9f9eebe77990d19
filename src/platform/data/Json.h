#pragma once
#include "platform/core/Value.h"

/// Texts to and from `Value`; members keep their order.
namespace json {
/// Throws `FormatError` on broken or too deep text.
Value parse(std::string_view text);
/// Not-a-number is written null. Objects are written as their described members.
std::string write(const Value& value, int indent = -1);
} // namespace json
