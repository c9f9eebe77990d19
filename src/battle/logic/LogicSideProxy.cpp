// The functions of `QMThreadProxy` that run in the logic worker.
#include "battle/logic/QMLogicThread.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"

namespace qm {

void QMThreadProxy::startLogicThread() {
    logicThread_ = make<QMLogicThread>();
    logicThread_->initThread();
}

void QMThreadProxy::sendLogicStarted() {
    logicThread_->sendRenderCtrlCmd(make<RenderCtrlCmd>(RenderCtrlCmd::TYPE_LOGIC_THREAD_START));
}

} // namespace qm
