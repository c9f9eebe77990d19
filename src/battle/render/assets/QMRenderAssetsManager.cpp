#include "battle/render/assets/QMRenderAssetsManager.h"

#include "platform/core/PerWorker.h"

namespace qm {

QMRenderAssetsManager& QMRenderAssetsManager::instance() { return perWorker<QMRenderAssetsManager>(); }

// The packages are not read yet.
bool QMRenderAssetsManager::parseCharacter(const std::string&, bool) { return false; }
bool QMRenderAssetsManager::parseWeapon(const std::string&, bool) { return false; }
bool QMRenderAssetsManager::parseAdornment(const std::string&, bool) { return false; }
bool QMRenderAssetsManager::parseBoxWeapon(const std::string&, bool) { return false; }
void QMRenderAssetsManager::parseDoll() {}
void QMRenderAssetsManager::parseEffectModels() {}
void QMRenderAssetsManager::parseEffectTextures() {}
void QMRenderAssetsManager::parseAnimations() {}

} // namespace qm
