#include "battle/render/QMRenderThread.h"

#include "battle/render/manager/QMBattleUIManager.h"
#include "constants/OverlayConstants.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "hub/QMGameEngine.h"
#include "platform/display/tree/Stage.h"

namespace qm {

QMRenderThread::QMRenderThread() : uiManager(make<QMBattleUIManager>()) {}

void QMRenderThread::sendRenderModeToLogic(int32_t, int32_t) {}
void QMRenderThread::sendServerTimeToLogic(int32_t, double, int32_t) {}
void QMRenderThread::sendPlatformToLogic(int32_t, const std::string&) {}

void QMRenderThread::onResize() {
    const Ref<Stage>& stage = QMGameEngine::s()._stage;
    if (!stage || stage->stageHeight() == 0) return;
    OverlayConstants::Statics& hud = OverlayConstants::s();
    hud.VIEW_X = toInt32(double(hud.VIEW_Y) * stage->stageWidth() / stage->stageHeight());
}

void QMRenderThread::resetAdjustTimeSum() {
    if (int32_t& sum = QMGameEngine::s().adjustTimeSum; sum >= 0) sum = 0;
}

void QMRenderThread::addOneCtrlCmd(const Ref<LogicCtrlCmd>&) {}
void QMRenderThread::addOneSerMsg(const Ref<ByteArray>&) {}
void QMRenderThread::sendCmdToLogic(const Ref<LogicCmdBundle>&) {}
void QMRenderThread::handleDebugInfo(const std::string&, const std::vector<std::string>&) {}
void QMRenderThread::discardedWeapons(int32_t) {}

} // namespace qm
