/*
 * Creates the render side and the logic worker and joins them by three channels.
 * `startRenderThread` must come first, since the other methods use `renderThread_` without a
 * check. Loading again replaces the running worker.
 */
#include "battle/protocol/QMThreadProxy.h"

#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/QMRenderThread.h"
#include "hub/PreLoader.h"
#include "platform/loop/Worker.h"

namespace qm {

void QMThreadProxy::startRenderThread() {
    renderThread_ = make<QMRenderThread>();
    renderThread_->initThread();
    RenderSide::s().thread = renderThread_;
    RenderSide::s().assets = Ref<IRenderAssets>(&QMRenderAssetsManager::instance());
}

void QMThreadProxy::loadLogicThread() {
    terminateLogicThread();
    const Ref<Worker> here = Worker::current();
    logicWorker_ = Worker::create(PreLoader::s().mainReelBytes);
    // The sender comes first, the receiver second.
    renderThread_->renderToLogicChannel = Channel::create(here, logicWorker_);
    renderThread_->logicToRenderChannel = Channel::create(logicWorker_, here);
    renderThread_->renderDataChannel = Channel::create(logicWorker_, here);
    // The channels are shared before `start`, so that the worker finds them under these names as
    // soon as it runs.
    logicWorker_->setSharedProperty("renderToLogicChannel", renderThread_->renderToLogicChannel);
    logicWorker_->setSharedProperty("logicToRenderChannel", renderThread_->logicToRenderChannel);
    logicWorker_->setSharedProperty("renderDataChannel", renderThread_->renderDataChannel);
    renderThread_->handleLoadLogicThread();
    logicWorker_->start();
}

void QMThreadProxy::terminateLogicThread() {
    QMThreadProxy& proxy = instance();
    // Without a worker there is nothing to end, so calling this twice does no harm.
    if (!proxy.logicWorker_) return;
    proxy.logicWorker_->terminate();
    // Cleared before the render thread is told, so that a nested call returns at once.
    proxy.logicWorker_ = nullptr;
    proxy.renderThread_->handleLogicThreadTerminated();
}

} // namespace qm
