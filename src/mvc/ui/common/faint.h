#pragma once

namespace qm {

/// The opacity of a button that can't be pressed and has no frame for that: in grey alone, it would still be the
/// brightest thing around.
constexpr double FAINT = 0.35;

} // namespace qm
