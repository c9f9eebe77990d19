#pragma once
#include "platform/display/tree/Clip.h"

#include <string_view>

namespace qm {

/// New objects of the loaded bundles' symbols, by full name. Empty for a name that there isn't, or of another kind.
class AssetManager : public EventDispatcher {
public:
    static AssetManager& instance();

    Ref<DisplayObject> newAsset(std::string_view name);
    Ref<Clip> getTimeclip(std::string_view name);
    Ref<Sprite> getSprite(std::string_view name);
};

} // namespace qm
