#pragma once
#include "platform/core/Ref.h"

#include <string>

class Skin;

namespace qm {

/// A separate copy of a loaded effect's mesh, with the effect's texture; empty if the effect isn't loaded. `last`: the
/// last mesh instead of the first.
Ref<Skin> effectModel(const std::string& name, bool last = false);

} // namespace qm
