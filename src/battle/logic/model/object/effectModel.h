#pragma once
#include "platform/core/Ref.h"

#include <string>

class Skin;

namespace qm {

/// A copy of its own of a loaded effect's mesh, in the effect's texture; an empty one when it has not been loaded. Of more
/// meshes the first, or the last.
Ref<Skin> effectModel(const std::string& name, bool last = false);

} // namespace qm
