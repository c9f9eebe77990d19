#pragma once
#include "platform/core/ByteArray.h"

#include <map>
#include <string>

/// Data by name; null for names without data.
using SymbolMap = std::map<std::string, Ref<ByteArray>, std::less<>>;

/// The format of resource bundles: a file of named data.
struct Bundle {
    /// Throws if the bytes aren't a complete bundle. Changes the read position and byte order of `bytes`.
    static SymbolMap read(ByteArray& bytes);
    static Ref<ByteArray> write(const SymbolMap& symbols);
};
