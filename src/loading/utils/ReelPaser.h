#pragma once
#include "platform/display/skin/Bundle.h"

namespace qm {

/// Opens a package without entering what it holds into the register of symbols.
struct ReelPaser {
    /// Bytes by symbol name. Throws on anything that is not a whole package.
    static SymbolMap extraBinaryData(ByteArray& bytes) { return Bundle::read(bytes); }
};

} // namespace qm
