#pragma once
#include "constants/AssetsConstants.h"
#include "loading/LoadManager.h"
#include "platform/display/tree/Picture.h"

namespace qm {

/// Makes a picture from the common bundle, or an empty one if the bundle lacks it. Vector pictures stay sharp at every
/// size.
inline Ref<DisplayObject> uiPicture(const std::string& name) {
    const Ref<DisplayObject> made = LoadManager::getObject("ui", name, std::string(AssetsConstants::RES_UI_KEY));
    return made ? made : make<Picture>();
}

} // namespace qm
