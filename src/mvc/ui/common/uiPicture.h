#pragma once
#include "constants/AssetsConstants.h"
#include "loading/LoadManager.h"
#include "platform/display/tree/Picture.h"

namespace qm {

/// A picture of the common bundle, drawn anew at each size when its skin is a symbol; an empty one when the bundle lacks it.
inline Ref<DisplayObject> uiPicture(const std::string& name) {
    const Ref<DisplayObject> made = LoadManager::getObject("ui", name, std::string(AssetsConstants::RES_UI_KEY));
    return made ? made : make<Picture>();
}

} // namespace qm
