#pragma once
#include "constants/AssetsConstants.h"
#include "loading/LoadManager.h"
#include "platform/display/tree/Picture.h"

namespace qm {

/// A picture of the common bundle; an empty one when the bundle lacks it.
inline Ref<Picture> uiPicture(const std::string& name) {
    return make<Picture>(LoadManager::getBitmapByClass("ui", name, std::string(AssetsConstants::RES_UI_KEY)));
}

} // namespace qm
