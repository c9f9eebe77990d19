// One step of a battle, and the frame that the render side gets after it.
#include "battle/logic/QMBattle.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattleBoxController.h"
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleEvilBoxController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePersonalBoxController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattlePveBoxController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/scene/QMBattleScene.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "hub/QMGameEngine.h"
#include "platform/scene/Camera.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

// Builds one statistics entry from the day, the shared work label and the error text, joined by
// dots. The label is whatever was written last, so it names the part that was running when the
// exception was thrown.
static void countFailure(const std::exception& error) {
    RuntimeDataCollector::count(Code::BATTLE_ENTERFRAME_ERROR,
                                QMGameEngine::getDay() + "." + QMBattle::s().EnterFrameStackInfo + "." + error.what());
}

// Does nothing while the battle isn't running or its status is below 2. A failure is counted here
// and then thrown on, so QMLogicThread::handleLogicCmd can report it too; the rest of that bundle,
// its frame included, is then left out.
void QMBattle::onEnterFrame(double deltaTime) {
    if (!isRunning || _status < 2) return;
    try {
        step(deltaTime);
    } catch (const std::exception& error) {
        countFailure(error);
        throw;
    }
}

void QMBattle::step(double deltaTime) {
    // A reference to the shared label, not a copy: each assignment below is seen at once by
    // countFailure and by the reports of the logic thread. New work in this method needs its own
    // label before it.
    std::string& work = s().EnterFrameStackInfo;
    work = "PlayerControllerUpdate";
    playerController->update(deltaTime);
    work = "EffectControllerUpdate";
    effectController->update(deltaTime);
    work = "CameraControllerUpdate";
    cameraController->update(deltaTime);
    work = "SceneUpdate";
    scene->update(deltaTime);
    work = "WeaponControllerUpdate";
    weaponController->update(deltaTime);
    work = "SpecicalControllerUpdate";
    try {
        updateSpecial(deltaTime);
    } catch (const std::exception& error) {
        countFailure(error); // the battle goes on without this update
    }
    boxController->update(deltaTime);
    const Ref<Camera> camera = cameraController->currentCamera->camera();
    // Asked anew in each step, and of the camera that is current now, until that camera has a
    // calculated projection.
    if (!camera->projectionCalculated()) sendResolution();
    work = "SoundControllerUpdate";
    soundController->update(deltaTime);
    work = "WorldRender";
    world->render();
    work = "UploadRenderResource";
    assetsManager->loadSound();
    assetsManager->uploadGeometry();
    assetsManager->uploadWireGeometry();
    assetsManager->updateVertex();
    work = "RenderFull";
    cameraController->buildDrawUnits();
    assetsManager->uploadProgram();
    work = "ModeControllerUpdate";
    // Comes after the draw units are built but before sendFrame encodes the collectors, so what it
    // adds to the status, UI or net data still leaves with this step's frame.
    modeController->update(deltaTime);
    // Reached only if nothing was thrown out of the step. After a failure the label keeps the name
    // of the part that failed.
    work = "outside";
}

/// Updates the controllers that only some kinds of battle have.
void QMBattle::updateSpecial(double deltaTime) {
    std::string& work = s().EnterFrameStackInfo;
    // At most one branch runs. Survival battles must have both of their controllers before the
    // first step, as these are used without a check, while the other two kinds may still lack
    // theirs.
    if (battleType() == BATTLE_SURVIVAL) {
        work = "SpecicalControllerUpdate.SurvivalBattle";
        monsterController->update(deltaTime);
        pveBoxController->update(deltaTime);
    } else if (battleType() == BATTLE_EVIL) {
        work = "SpecicalControllerUpdate.EvilBattle";
        if (evilBoxController) evilBoxController->update(deltaTime);
    } else if (isPersonal()) {
        work = "SpecicalControllerUpdate.PersonalBattle";
        if (personalBoxController) personalBoxController->update(deltaTime);
    }
}

// Appends to the header that sendFrame has written. The order is the layout of the frame: draw
// data if asked for, then status, UI and net data, so the reading side must change together with
// it. The last frame of an ending battle comes without draw data.
void QMBattle::encodeRenderData(ByteArray& ba, bool needRender) {
    s().EnterFrameStackInfo = "EncodeRenderData";
    if (needRender) encodeDrawData(ba);
    QMStatusDataCollector::instance().encode(ba);
    QMUIDataCollector::instance().encode(ba);
    QMNetDataCollector::instance().encode(ba);
}
void QMBattle::encodeDrawData(ByteArray& ba) { cameraController->currentCamera->camera()->writeDrawData(ba); }

} // namespace qm
