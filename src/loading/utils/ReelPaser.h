#pragma once
#include "platform/display/skin/Bundle.h"

namespace qm {

/// Reads a package without registering its symbols.
struct ReelPaser {
    /// Bytes by symbol name. Throws on anything that is not a whole package.
    static SymbolMap extraBinaryData(ByteArray& bytes) { return Bundle::read(bytes); }
};

} // namespace qm
