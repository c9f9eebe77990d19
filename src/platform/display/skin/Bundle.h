#pragma once
#include "platform/core/ByteArray.h"

#include <map>
#include <string>

/// Names and their bytes; a name without data has an empty reference.
using SymbolMap = std::map<std::string, Ref<ByteArray>, std::less<>>;

/// A file of named bytes; nothing in it runs.
struct Bundle {
    /// Throws on anything that is not a whole bundle. Moves the position and sets the byte order.
    static SymbolMap read(ByteArray& bytes);
    static Ref<ByteArray> write(const SymbolMap& symbols);
};
