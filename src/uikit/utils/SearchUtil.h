#pragma once
#include "platform/display/tree/DisplayObject.h"

#include <climits>

namespace qm {

struct SearchUtil {
    /// The object itself and what is below it, as far as it is of the kind: at each container all its children first,
    /// then what is in them. Containers that host a loaded file are not entered.
    static std::vector<Ref<DisplayObject>>
    findChildrenByClass(const Ref<DisplayObject>& object, bool (*isOfClass)(const DisplayObject&), int depth = INT_MAX);
};

} // namespace qm
