#include "uikit/utils/SearchUtil.h"

#include "platform/display/tree/Sprite.h"

namespace qm {

namespace {

void searchBelow(const Ref<DisplayObject>& object, bool (*isOfClass)(const DisplayObject&), int depth,
                 std::vector<Ref<DisplayObject>>& found) {
    auto box = object.as<Sprite>();
    if (!box || box->hostsFile || depth <= 0) return;
    const auto children = box->children();
    for (auto& child : children)
        if (isOfClass(*child)) found.push_back(child);
    for (auto& child : children) searchBelow(child, isOfClass, depth - 1, found);
}

} // namespace

std::vector<Ref<DisplayObject>> SearchUtil::findChildrenByClass(const Ref<DisplayObject>& object,
                                                                bool (*isOfClass)(const DisplayObject&), int depth) {
    std::vector<Ref<DisplayObject>> found;
    if (isOfClass(*object)) found.push_back(object);
    searchBelow(object, isOfClass, depth, found);
    return found;
}

} // namespace qm
