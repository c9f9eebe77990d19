/*
 * Collects the objects below a starting point that pass a test, or climbs to the nearest container
 * that does. The templates of `SearchUtil` turn classes and properties into such tests.
 */
#include "uikit/utils/SearchUtil.h"

namespace qm {

namespace {

void searchBelow(const Ref<DisplayObject>& object, const SearchUtil::Test& isOfClass, int depth,
                 std::vector<Ref<DisplayObject>>& found) {
    auto box = object.as<Sprite>();
    if (!box || box->hostsFile || depth <= 0) return;
    const auto children = box->children();
    for (auto& child : children)
        if (isOfClass(*child)) found.push_back(child);
    // Not strictly level by level: everything below the first child comes before the children of
    // the second.
    for (auto& child : children) searchBelow(child, isOfClass, depth - 1, found);
}

} // namespace

std::vector<Ref<DisplayObject>> SearchUtil::findChildrenByClass(const Ref<DisplayObject>& object, const Test& isOfClass,
                                                                int depth) {
    std::vector<Ref<DisplayObject>> found;
    if (isOfClass(*object)) found.push_back(object);
    searchBelow(object, isOfClass, depth, found);
    return found;
}

Ref<Sprite> SearchUtil::findParent(const Ref<DisplayObject>& object, const Test& fits) {
    // Starts at the parent, so the object itself is never the result.
    Ref<Sprite> above = object->parent();
    while (above && !fits(*above)) above = above->parent();
    return above;
}

} // namespace qm
