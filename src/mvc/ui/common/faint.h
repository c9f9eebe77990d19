#pragma once

namespace qm {

/// The opacity of a disabled button whose skin has no picture for that state: in grey alone, it would still be the
/// brightest thing around.
constexpr double FAINT = 0.35;

} // namespace qm
