// What the render side does in each frame of a battle.
#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/QMNetDataHandler.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/QMSoundPlayer.h"
#include "battle/render/QMStatusDataHandler.h"
#include "battle/render/QMUIDataHandler.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/GpuStage.h"
#include "platform/layer2d/Layer2D.h"
#include "platform/loop/Clock.h"
#include "platform/loop/Worker.h"
#include "platform/render/View3D.h"

namespace qm {

void QMRenderThread::onEnterFrame() {
    if (!inBattle) return;
    loadResource();
    handleRenderCmd();
    if (!inBattle) return; // a command has ended the battle
    if (hasLostServer()) return loseServer();
    if (pacer_.frameMonitor()) {
        askServerTime();
        watchdog_.handleBroadcastSMs(*battleInfoManager);
    }
    if (++assetPasses_ > 1) {
        QMRenderAssetsManager::instance().oneAssetPerFrame();
        assetPasses_ = 0;
    }
    if (std::exchange(firstRender_, false)) {
        statistics_.beginBattle();
        handleLogic();
        return;
    }

    // Shows the picture that was drawn in the previous frame: the GPU has had time to finish it.
    if (std::exchange(needPresent_, false)) present();
    const Ref<ByteArray> frame = getRenderData();
    const bool sends = renderSync_ <= logicSync_ + LEAD;
    if (sends) handleLogic();
    statistics_.passed(!sends, uiManager->lastFps);
    if (frame) readFrame(*frame);
}

// --- To the logic worker -----------------------------------------------------------------------------------------

void QMRenderThread::handleLogic() {
    const double step = pacer_.getDeltaTime();
    if (ioManager->isFullScreenInteractive())
        statistics_.stepped(step, battleInfoManager->battleType, uiManager->viewLevel());
    QMSoundPlayer::instance().notifySoundStop();
    sendBattleCmdToLogic(step);
}

void QMRenderThread::sendBattleCmdToLogic(double deltaTime) {
    if (deltaTime > 0) ioManager->adjustMouseMove();
    QMGameEngine::s().adjustTimeSum += deltaMilisecond(deltaTime);
    const Ref<LogicCmdBundle> sent = bundles_.at(cmdIndex_);
    sent->deltaTime = deltaTime;
    sent->sync = renderSync_++;
    sendCmdToLogic(sent);
    clearCmdList();
    cmdIndex_ = (cmdIndex_ + 1) % CMD_MAX;
}

/// Asks for the server's time at intervals. The timer that does so in the lobby is stopped during a battle.
void QMRenderThread::askServerTime() {
    constexpr int64_t every = 10'000;
    if (askedServerTime_ || Clock::runtimeMs() - timeAnswered_ <= every) return;
    askedServerTime_ = QMGameEngine::reqServerTime();
}

void QMRenderThread::resetAdjustTimeSum() {
    if (int32_t& sum = QMGameEngine::s().adjustTimeSum; sum >= 0) sum = 0;
    askedServerTime_ = false;
    timeAnswered_ = Clock::runtimeMs();
}

// --- From the logic worker ---------------------------------------------------------------------------------------

Ref<ByteArray> QMRenderThread::getRenderData() {
    while (renderDataChannel && renderDataChannel->messageAvailable())
        renderData_.push_back(renderDataChannel->receive().bytes());
    if (renderData_.empty()) return {};
    const Ref<ByteArray> oldest = renderData_.front();
    renderData_.pop_front();
    return oldest;
}

void QMRenderThread::readFrame(ByteArray& frame) {
    frame.setEndian(Endian::little);
    frame.setPosition(0);
    logicSync_ = frame.readInt32();
    const double delta = frame.readFloat();
    view_->decodeToRender(frame);
    QMStatusDataHandler::instance().decodeAndHandle(frame);
    QMUIDataHandler::instance().decodeAndHandle(frame);
    QMNetDataHandler::instance().decodeAndHandle(frame);
    uiManager->update(delta);
    handleAppMsgQueue();
    if (!view_) return; // something in the frame has ended the battle
    draw();
    if (battleEnding) return battleQuit();

    if (const Ref<Layer2D>& hud = OverlayUIManager::instance().layer()) hud->nextFrame();
    needPresent_ = true;
    if (const Ref<Stage>& stage = QMGameEngine::s()._stage) stage->frameRate = QMGameEngine::s().FAKE_BATTLE_FRAMERATE;
}

/// Without a GPU context the battle goes on unseen.
void QMRenderThread::draw() {
    const Ref<GpuStage>& gpu = QMGameEngine::s().gpuStage;
    if (!gpu || !gpu->context()) return;
    view_->renderPrepare(*gpu);
    gpu->context()->setScissorRectangle(scissor_.x, scissor_.y, scissor_.width, scissor_.height);
    view_->render();
}

/// Shows the drawn picture. The first complete picture also closes the loading screen.
void QMRenderThread::present() {
    view_->present();
    if (covered_ > 0 && (view_->isWhole() || --covered_ == 0)) {
        covered_ = 0;
        BattleByRoomCommand::instance().disposeLoading();
        sendNotifications({Names::DISPOSE_PROGRESS_VIEW, Names::RACE_LOADING_COMPLETED});
        uiManager->showKeyLessons();
    }
    // The GPU context may be missing for a while.
    if (const Ref<GpuStage>& gpu = QMGameEngine::s().gpuStage; covered_ == 0 && gpu && gpu->context())
        gpu->visible = true;
}

} // namespace qm
