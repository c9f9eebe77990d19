#pragma once
#include "platform/display/skin/Bundle.h"

namespace qm {

/// Reads a bundle without registering its symbols.
struct ReelPaser {
    /// The bytes of each symbol, by its name. Throws if `bytes` isn't a complete bundle.
    static SymbolMap extraBinaryData(ByteArray& bytes) { return Bundle::read(bytes); }
};

} // namespace qm
