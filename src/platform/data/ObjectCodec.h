#pragma once
#include "platform/data/Xml.h"

/// What one worker hands to another beside the bytes: documents and byte arrays pass as handles, not as copies.
struct PassedHandles {
    struct Bytes {
        std::shared_ptr<ByteArray::Storage> storage;
        uint32_t length, position;
        bool shareable;
    };
    std::vector<Xml> documents;
    std::vector<Bytes> arrays;
};

/// Typed objects as bytes (AMF 3): row files, server and relay messages, peer objects. What has no description can't
/// be written: a `TypeError`.
Ref<ByteArray> encodeObject(const Value& value, PassedHandles* passed = nullptr);
/// Reads one value at the position; what follows is left unread. A `FormatError` leaves the caller's data as it was.
Value decodeObject(ByteArray& bytes, const PassedHandles* passed = nullptr);
