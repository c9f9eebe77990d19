#pragma once
#include "platform/core/Value.h"

/// Typed objects as bytes (AMF 3): row files, server and relay messages, peer objects. What has no description can't
/// be written: a `TypeError`.
Ref<ByteArray> encodeObject(const Value& value);
/// Reads one value at the position; what follows is left unread. A `FormatError` leaves the caller's data as it was.
Value decodeObject(ByteArray& bytes);
