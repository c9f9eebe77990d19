#include "battle/render/manager/OverlayUIManager.h"

#include "platform/core/PerWorker.h"

namespace qm {

OverlayUIManager& OverlayUIManager::instance() { return perWorker<OverlayUIManager>(); }

void OverlayUIManager::start(const Ref<Stage>&) {}

} // namespace qm
