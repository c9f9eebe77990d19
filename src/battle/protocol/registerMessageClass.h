#pragma once

namespace qm {

/// The names under which the classes travel between the two workers of a battle. Each registers the same.
void registerMessageClass();

} // namespace qm
