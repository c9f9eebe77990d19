#include "battle/render/QMRenderThread.h"

#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "constants/OverlayConstants.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "battle/protocol/registerMessageClass.h"
#include "hub/QMGameEngine.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "platform/loop/Timer.h"
#include "platform/render/View3D.h"
#include "zgamenet/zgame/LogicInbox.h"

namespace qm {

QMRenderThread::QMRenderThread()
    : battleInfoManager(make<QMBattleInfoManager>()),
      uiManager(make<QMBattleUIManager>()),
      ioManager(make<QMBattleIOManager>()) {}
QMRenderThread::~QMRenderThread() = default;

void QMRenderThread::initThread() {
    registerMessageClass();
    LogicInbox& inbox = LogicInbox::s();
    inbox.addOneSU = bind(this, &QMRenderThread::addOneSU);
    inbox.addOneMSA = bind(this, &QMRenderThread::addOneMSA);
    inbox.addOneCtrlCmd = bind(this, &QMRenderThread::addOneCtrlCmd);
}

// --- The link ----------------------------------------------------------------------------------------------------

void QMRenderThread::handleLoadLogicThread() {
    if (logicToRenderChannel)
        logicToRenderChannel->addEventListener(Channel::CHANNEL_MESSAGE, bind(this, &QMRenderThread::handleRenderCmd));
}

void QMRenderThread::handleLogicThreadTerminated() {
    if (logicToRenderChannel)
        logicToRenderChannel->removeEventListener(Channel::CHANNEL_MESSAGE,
                                                  bind(this, &QMRenderThread::handleRenderCmd));
    for (Ref<Channel>* channel : {&renderToLogicChannel, &logicToRenderChannel, &renderDataChannel}) {
        if (*channel) (*channel)->close();
        *channel = nullptr;
    }
    isLogicRunning = false;
}

void QMRenderThread::handleRenderCmd() {
    while (logicToRenderChannel && logicToRenderChannel->messageAvailable()) {
        const auto cmd = logicToRenderChannel->receive().as<RenderCtrlCmd>();
        if (!cmd) continue;
        if (cmd->type == RenderCtrlCmd::TYPE_LOGIC_THREAD_START) isLogicRunning = true;
        else if (cmd->type == RenderCtrlCmd::TYPE_ANIMATION_READY_DATA) animationResourceReady = true;
    }
}

void QMRenderThread::sendCmdToLogic(const Ref<LogicCmdBundle>& bundle) {
    if (renderToLogicChannel) renderToLogicChannel->send(bundle);
}

/// In a bundle of its own.
static void sendAtOnce(QMRenderThread& thread, int32_t type, const Ref<Record>& data) {
    auto bundle = make<LogicCmdBundle>();
    bundle->ctrlCmds.push(make<LogicCtrlCmd>(type, data));
    thread.sendCmdToLogic(bundle);
}

void QMRenderThread::sendRenderModeToLogic(int32_t renderMode, int32_t isConstrained) {
    auto data = make<RenderModeData>();
    data->renderMode = renderMode;
    data->isConstrained = isConstrained;
    sendAtOnce(*this, LogicCtrlCmd::TYPE_RENDER_MODE_DATA, data);
}

void QMRenderThread::sendServerTimeToLogic(int32_t lrtlTime, double serverTime, int32_t rttToServer) {
    auto data = make<ServerTimeData>();
    data->lrtlTime = lrtlTime;
    data->serverTime = serverTime;
    data->rttToServer = rttToServer;
    sendAtOnce(*this, LogicCtrlCmd::TYPE_SERVER_TIME_DATA, data);
}

void QMRenderThread::sendPlatformToLogic(int32_t platform, const std::string& innerSID) {
    auto data = make<PlatformData>();
    data->platform = platform;
    data->innerSID = innerSID;
    sendAtOnce(*this, LogicCtrlCmd::TYPE_PLATFORM_DATA, data);
}

// --- The client --------------------------------------------------------------------------------------------------

void QMRenderThread::onResize() {
    const Ref<Stage>& stage = QMGameEngine::s()._stage;
    if (!stage || stage->stageHeight() == 0) return;
    OverlayConstants::Statics& hud = OverlayConstants::s();
    hud.VIEW_X = toInt32(double(hud.VIEW_Y) * stage->stageWidth() / stage->stageHeight());
}

void QMRenderThread::resetAdjustTimeSum() {
    if (int32_t& sum = QMGameEngine::s().adjustTimeSum; sum >= 0) sum = 0;
}

void QMRenderThread::loadResource(bool) {}
void QMRenderThread::addOneCtrlCmd(const Ref<LogicCtrlCmd>&) {}
void QMRenderThread::addOneSerMsg(const Ref<ByteArray>&) {}
void QMRenderThread::addOneSU(const Ref<ByteArray>&) {}
void QMRenderThread::addOneMSA(const Ref<ByteArray>&) {}
void QMRenderThread::handleDebugInfo(const std::string&, const std::vector<std::string>&) {}
void QMRenderThread::discardedWeapons(int32_t) {}

} // namespace qm
