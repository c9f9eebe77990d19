#include "battle/render/assets/QMRenderAssetsManager.h"

#include "platform/core/PerWorker.h"

namespace qm {

QMRenderAssetsManager& QMRenderAssetsManager::instance() { return perWorker<QMRenderAssetsManager>(); }

} // namespace qm
