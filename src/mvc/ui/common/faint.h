#pragma once

namespace qm {

/// The opacity of a disabled button whose skin has no picture for that state. Greying the button out isn't enough, as
/// it would still be brighter than everything around it.
constexpr double FAINT = 0.35;

} // namespace qm
