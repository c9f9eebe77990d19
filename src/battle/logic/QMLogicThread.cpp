/*
 * Runs the logic worker's loop: takes bundles from one channel, lets them change the battle, and
 * answers with frames on a second channel and commands on a third. initThread must run first, as
 * it fetches the channels and fills the table of command handlers. Each bundle is handled under
 * its own try block, and the command queue is emptied after it even if it failed. The battle
 * member decides much of the flow: without it there are no steps or frames, and new commands skip
 * the queue.
 */
#include "battle/logic/QMLogicThread.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/registerMessageClass.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "platform/loop/Worker.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

QMLogicThread::QMLogicThread() : assetsManager(&QMAssetsManager::instance()) {}
QMLogicThread::~QMLogicThread() = default;

// --- Beginning and end -------------------------------------------------------------------------------------------

void QMLogicThread::initThread() {
    _renderDataSync.initRenderDataBufferList();
    const Ref<Worker> worker = Worker::current();
    // A property that holds no channel leaves a null reference, so the code that uses a channel
    // tests it first.
    _renderToLogicChannel = worker->getSharedProperty("renderToLogicChannel").as<Channel>();
    _logicToRenderChannel = worker->getSharedProperty("logicToRenderChannel").as<Channel>();
    _renderDataChannel = worker->getSharedProperty("renderDataChannel").as<Channel>();
    worker->addEventListener(Worker::WORKER_STATE, bind(this, &QMLogicThread::handleWorkerState));
    if (_renderToLogicChannel)
        _renderToLogicChannel->addEventListener(Channel::CHANNEL_MESSAGE, bind(this, &QMLogicThread::handleLogicCmd));
    registerMessageClass();
    // These calls fill ctrlCmdHandlers by command type. Registering a type again replaces the
    // earlier handler, so their order matters if two of them use the same type.
    addTableCommands();
    addClientCommands();
    addBattleCommands();
    addPlayerCommands();
    addDebugCommands();
    assetsManager->addCommands(*this);
    // Debug lines, like the statistics below, are handed to the frame collectors and so travel
    // inside a battle's frame, not as commands of their own.
    QMGameEngine::s().debugText->forward = [](const std::string& line) {
        QMStatusDataCollector::instance().addStatusData(make<DebugTextData>(line));
    };
    RuntimeDataCollector::setForward([](const std::string& document) {
        QMNetDataCollector::instance().addNetData(make<RuntimeCollectData>(document));
    });
}

void QMLogicThread::handleWorkerState() {
    const Ref<Worker> worker = Worker::current();
    if (worker->state() != "terminated") return;
    worker->removeEventListener(Worker::WORKER_STATE, bind(this, &QMLogicThread::handleWorkerState));
    if (_renderToLogicChannel)
        _renderToLogicChannel->removeEventListener(Channel::CHANNEL_MESSAGE,
                                                   bind(this, &QMLogicThread::handleLogicCmd));
    // Setting the channel to null also ends the loop in handleLogicCmd, which tests it before each
    // message. The null channels below turn later sends into no-ops.
    _renderToLogicChannel = nullptr;
    if (_logicToRenderChannel) _logicToRenderChannel->close();
    _logicToRenderChannel = nullptr;
    if (_renderDataChannel) _renderDataChannel->close();
    _renderDataChannel = nullptr;
}

// --- A bundle's work ---------------------------------------------------------------------------------------------

static Ref<RenderCtrlCmd> errorCommand(int32_t type, std::string text) {
    auto data = make<ThrowErrorData>();
    data->errorInfo = std::move(text);
    return make<RenderCtrlCmd>(type, data);
}
/// The work that was in progress, then what went wrong.
static std::string reportOf(const std::exception& error) {
    return QMBattle::s().EnterFrameStackInfo + "." + error.what();
}

void QMLogicThread::handleLogicCmd() {
    // Takes all waiting messages, as one event may stand for several. The try block is inside the
    // loop so that a failed bundle doesn't keep the next one from being handled.
    while (_renderToLogicChannel && _renderToLogicChannel->messageAvailable()) {
        try {
            if (auto bundle = _renderToLogicChannel->receive().as<LogicCmdBundle>()) handleBundle(*bundle);
        } catch (const std::exception& error) {
            // Goes behind the commands queued before the failure, so the render side gets those
            // first.
            _renderCtrlCmdQueue.push_back(errorCommand(RenderCtrlCmd::TYPE_THROW_ERROR_DATA, reportOf(error)));
        }
        sendQueue();
    }
}

// The order matters: a battle created by the commands can already take the input and the step of
// the same bundle. A delta time of 0 brings neither a step nor a frame.
void QMLogicThread::handleBundle(const LogicCmdBundle& bundle) {
    if (!bundle.ctrlCmds.none()) handleCtrlCmd(bundle.ctrlCmds);
    if (bundle.netCmd) handleNetCmd(*bundle.netCmd);
    if (bundle.userCmd) handleUserCmd(*bundle.userCmd);
    if (bundle.deltaTime > 0 && battle) step(bundle);
}

void QMLogicThread::step(const LogicCmdBundle& bundle) {
    parseModels();
    // The temporary reference keeps the battle object alive until its step returns, even if the
    // member is reset meanwhile.
    if (battle->isRunning) Ref(battle)->onEnterFrame(bundle.deltaTime);
    // Returned in the frame's header, so the render side can tell which bundle the frame answers.
    // A step that throws leaves the earlier number in place.
    _logicSync = bundle.sync;
    sendFrame(bundle.deltaTime);
}

/// Parses a part of a waiting model in every second frame, so that new models don't hold up the battle's steps.
void QMLogicThread::parseModels() {
    // The counter starts at 1. Frame 1 raises it to 2, frame 2 parses, resets it to 0 and raises
    // it to 1, frame 3 raises it to 2 and frame 4 parses again.
    if (_stopParseFrames > 1) {
        assetsManager->parseOneMesh3DModel();
        _stopParseFrames = 0;
    }
    ++_stopParseFrames;
}

void QMLogicThread::sendFrame(double deltaTime) {
    // The buffer is used again and again, so writing has to start at position 0. A battle that is
    // neither running nor ending gets a frame with just the sync number and the delta time.
    const Ref<ByteArray> ba = _renderDataSync.getCurrentFreeByteArray();
    ba->setPosition(0);
    ba->writeInt32(_logicSync);
    ba->writeFloat(deltaTime);
    if (battle->isRunning) {
        battle->encodeRenderData(*ba, true);
    } else if (battle->ending) {
        QMGameEngine::s().debugText->appendText("Logic: battle end");
        battle->encodeRenderData(*ba, false);
        // Dropped only after its last data has been encoded. From here on addOneRenderCtrlCmd
        // sends at once.
        battle = nullptr;
    }
    // Cuts off what an earlier, longer frame left behind: after one of 500 bytes, a frame of 300
    // would otherwise carry 200 old bytes at its end.
    ba->setLength(ba->position());
    if (_renderDataChannel) _renderDataChannel->send(ba);
}

void QMLogicThread::sendQueue() {
    // Empties the member before sending, so a command that is queued meanwhile can't disturb the
    // loop; it waits for the next call.
    for (const Ref<RenderCtrlCmd>& cmd : std::exchange(_renderCtrlCmdQueue, {})) sendRenderCtrlCmd(cmd);
}

// --- To the render side ------------------------------------------------------------------------------------------

void QMLogicThread::addOneRenderCtrlCmd(const Ref<RenderCtrlCmd>& cmd) {
    if (battle) _renderCtrlCmdQueue.push_back(cmd);
    else sendRenderCtrlCmd(cmd);
}

void QMLogicThread::sendRenderCtrlCmd(const Ref<RenderCtrlCmd>& cmd) {
    if (_logicToRenderChannel) _logicToRenderChannel->send(cmd);
}

void QMLogicThread::createLogErrorMessage(const std::string& text) {
    // Queued even without a battle, and sent when handleLogicCmd has finished the current bundle.
    _renderCtrlCmdQueue.push_back(errorCommand(RenderCtrlCmd::TYPE_LOG_ERROR_DATA, text));
}

} // namespace qm
