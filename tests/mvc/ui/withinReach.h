#pragma once
#include "platform/display/input/Input.h"
#include "platform/display/tree/Stage.h"

#include <string>
#include <vector>

namespace qm {

/// All that has a name and can be pressed: its middle lies in the window, and a press there reaches it, or something in
/// it.
inline std::vector<Ref<DisplayObject>> withinReach(Stage& stage) {
    const Rect window{0, 0, double(stage.stageWidth()), double(stage.stageHeight())};
    std::vector<Ref<DisplayObject>> found, open{Ref<DisplayObject>(&stage)};
    while (!open.empty()) {
        const Ref<DisplayObject> object = open.back();
        open.pop_back();
        if (!object->visible()) continue;
        const auto box = object.as<Sprite>();
        if (box)
            for (const Ref<DisplayObject>& child : box->children()) open.push_back(child);
        if (object->name.empty()) continue;
        const Rect area = object->content();
        const Point middle = object->toStage({area.x + area.width / 2, area.y + area.height / 2});
        if (!window.contains(middle)) continue;
        const Ref<DisplayObject> hit = stage.input().hit(middle);
        if (hit && (hit == object || (box && box->contains(*hit)))) found.push_back(object);
    }
    return found;
}

inline std::string pathOf(Ref<DisplayObject> object) {
    std::string path;
    for (; object; object = object->parent())
        if (!object->name.empty()) path = object->name + (path.empty() ? "" : ".") + path;
    return path;
}

} // namespace qm
