#include "battle/protocol/QMThreadProxy.h"

#include "battle/render/QMRenderThread.h"
#include "platform/core/PerWorker.h"

namespace qm {

QMThreadProxy& QMThreadProxy::instance() { return perWorker<QMThreadProxy>(); }

void QMThreadProxy::startRenderThread() {
    renderThread_ = make<QMRenderThread>();
    RenderSide::s().thread = renderThread_;
}

void QMThreadProxy::startLogicThread() {}
void QMThreadProxy::sendLogicStarted() {}
void QMThreadProxy::terminateLogicThread() {}

} // namespace qm
