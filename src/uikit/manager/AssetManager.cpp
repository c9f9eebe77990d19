#include "uikit/manager/AssetManager.h"

#include "platform/core/PerWorker.h"
#include "platform/display/skin/Symbols.h"

namespace qm {

AssetManager& AssetManager::instance() { return perWorker<AssetManager>(); }

Ref<DisplayObject> AssetManager::newAsset(std::string_view name) { return Symbols::instance().make(name); }
Ref<Clip> AssetManager::getTimeclip(std::string_view name) { return newAsset(name).as<Clip>(); }
Ref<Sprite> AssetManager::getSprite(std::string_view name) { return newAsset(name).as<Sprite>(); }

} // namespace qm
