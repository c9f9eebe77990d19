/*
 * Leads one battle on the logic side from loading to its end. `init` builds the scene,
 * `handleBattleBeginState` then brings the server's data, from which `initController` makes the
 * controllers and starts the mode and the players, and `quit` takes the battle down. `_status`
 * follows this path: 0 while loading, 1 when loaded, 2 when the controllers run, and 0 again after
 * `quit`. Several controllers are null until the begin state arrives, so methods that may run
 * earlier test for them. Results and state changes leave through the data collectors or as
 * commands to the render side.
 */
#include "battle/logic/QMBattle.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattleBoxController.h"
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleGameBoxController.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattleMonsterController.h"
#include "battle/logic/controller/QMBattlePaintController.h"
#include "battle/logic/controller/QMBattlePersonalBoxController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattlePveBoxController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/scene/QMBattleScene.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattleMessageDispatcher.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIRecords.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "config/MapConfig.h"
#include "config/ToolConfig.h"
#include "constants/GameStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Camera.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"

namespace qm {

// Each worker has its own statics, so a call from another thread reaches another battle, not this
// one.
QMBattle::Statics& QMBattle::s() { return perWorker<Statics>(); }

const Ref<QMBattle>& QMBattle::getInstance() {
    if (!s()._instance) newInstance<QMBattle>();
    return s()._instance;
}
Ref<QMBattle> QMBattle::creatNewInstance() { return newInstance<QMBattle>(); }

// `beginTime` is provisional: the begin state replaces it with the server's `bST`.
QMBattle::QMBattle()
    : beginTime(QMGameEngine::getServerTime()),
      userConfig(make<ToolConfig>()),
      messageDispatcher(make<QMBattleMessageDispatcher>()) {}
QMBattle::~QMBattle() = default;

// Must run before `init`, which uses the camera controller and the world without testing them. The
// camera controller and the world are made anew for this battle, while the sound controller and
// the assets manager are shared instances.
void QMBattle::makeParts() {
    cameraController = make<QMBattleCameraController>();
    soundController = Ref(&QMBattleSoundController::instance());
    world = make<QMWorld>();
    assetsManager = Ref(&QMAssetsManager::instance());
}

int32_t QMBattle::getModeIndex() const { return room->mode->modeIndex(); }
bool QMBattle::isRebornImmediately() const { return battleType() != BATTLE_BOMB && battleType() != BATTLE_EVIL; }

static void sendAtOnce(int32_t type) {
    QMThreadProxy::instance().logicThread()->sendRenderCtrlCmd(make<RenderCtrlCmd>(type));
}
void QMBattle::sendReady() { sendAtOnce(RenderCtrlCmd::TYPE_LOGIC_READY); }

static void logStatus(int32_t status) { debugLine("current battle status is " + toText(status)); }

// --- Loading -----------------------------------------------------------------------------------------------------

void QMBattle::init(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                    const Ref<ToolConfig>& userToolData) {
    debugLine("进入QMBattle的init方法");
    this->room = room;
    // Takes only the list of players here. Its own `init` waits for the begin state.
    playerController = make<QMBattlePlayerController>(players);
    userConfig = userToolData;
    const Ref<MapConfig> map = room->mode->map;
    mapName = map->key;
    _status = 0;

    cameraController->init(userConfig);
    world->init();
    scene = make<QMBattleScene>(mapName, map->skyboxConfig ? map->skyboxConfig->key : "");
    scene->init();

    // Comes after the scene is built and returns before status 1, so a battle that is already over
    // is never reported as loaded.
    if (hasServer() && room->mode->roomState == 1) return endBeforeBegin();
    // With a server the battle now waits for `handleBattleBeginState`. Without one this command
    // isn't sent, and `beginAlone` can supply the data instead.
    if (hasServer()) sendAtOnce(RenderCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA);
    logStatus(_status = 1);
}

/// Ends a battle that the server ended while this client was loading: no battle runs in the room any more.
void QMBattle::endBeforeBegin() {
    debugLine("Battle is already end!!");
    auto over = make<BattleOver>();
    // Blank objects and an empty list instead of null, so that whoever reads the result finds
    // something to read.
    over->ace = make<PlayerName>();
    over->lastk = make<PlayerName>();
    over->mvp = make<PlayerName>();
    over->pbrs = List<Ref<PlayerBattleResult>>::of();
    // `initController` hasn't run yet, so there is no mode controller: this call makes up the
    // results itself and quits the battle before the command below is sent.
    handleBattleOver(over);
    sendAtOnce(RenderCtrlCmd::TYPE_EXISTS_WHEN_LOADING);
}

void QMBattle::handleBattleBeginState(const Ref<BattleBeginState>& data) {
    debugLine("receive battle begin state from server!");
    // A second message would add all players twice, and a late one would revive an ended battle.
    if (isRunning || ending) return;
    beginTime = data->bST;
    initController(data);
    // Sent only after `initController` returns, so the battle's controllers exist by the time the
    // render side hears of it.
    sendReady();
}

// Makes a begin state with the local player as the only one, matched by his `bID`, for a battle
// that gets none from a server.
Ref<BattleBeginState> QMBattle::beginAlone() {
    auto player = make<PlayerBattleState>();
    player->bid = QMGameEngine::s().chaPlayer->bID;
    auto begin = make<BattleBeginState>();
    begin->fm = make<BattleModeData>();
    begin->len = begin->cta = 1;
    begin->ps = List<Ref<PlayerBattleState>>::of({player});
    return begin;
}

void QMBattle::initController(const Ref<BattleBeginState>& data) {
    // Comes first because later steps, such as `isPersonal` below, depend on the type. `quit` sets
    // it back to unknown, while a type that was set beforehand is kept.
    if (battleType() == BATTLE_UNKNOWN) setBattleType(room->mode->modeIndex());
    gameboxController = make<QMBattleGameBoxController>();
    gameboxController->init();
    weaponController = make<QMBattleWeaponController>();
    weaponController->init(data);
    // The time logged below covers the camera type, the players and the mode, but not the game
    // boxes and weapons set up above.
    const int64_t start = Clock::runtimeMs();

    debugLine("initing battle controller!");
    cameraController->setCameraType(QMBattleCameraController::HOVER);
    playerController->init(data);
    modeController = make<QMBattleModeController>();
    modeController->init(room, data->fm); // the mode needs the local player
    debugLine("init player controller cost:" + toText(static_cast<double>(Clock::runtimeMs() - start)));

    effectController = Ref(&QMBattleEffectController::instance());
    effectController->init();
    monsterController = make<QMBattleMonsterController>();
    monsterController->init();
    localNpcController = make<QMBattleLocalNpcController>();
    localNpcController->init();
    pveBoxController = make<QMBattlePveBoxController>();
    pveBoxController->init();
    boxController = make<QMBattleBoxController>();
    boxController->init();
    // In other modes `personalBoxController` stays as it was, so its users must expect null.
    if (isPersonal()) {
        personalBoxController = make<QMBattlePersonalBoxController>();
        personalBoxController->init();
    }
    paintController = make<QMBattlePaintController>();

    // Starts only now, when the controllers above are ready, and the mode starts before the
    // players.
    modeController->mode->start();
    playerController->start();
    _status = 2;
    debugLine("init battle controller complete!");
    logStatus(_status);
    QMNetDataCollector::instance().addNetData(make<JoinBcChnData>());
    // Set last. From here on a second begin state is ignored.
    isRunning = true;
}

/// Whether everybody fights alone, with health packs on the ground.
bool QMBattle::isPersonal() { return RoomSetVO::isPersonal(battleType()); }

// --- The end -----------------------------------------------------------------------------------------------------

void QMBattle::handleBattleOver(const Ref<BattleOver>& data) {
    debugLine("receive battle over from server!");
    QMGameEngine::s().gameState = GameStateConstants::ModuleState;
    // Once the controllers exist, the mode controller decides how the battle ends. The rest is for
    // a battle that ends before that: it shows the results and quits at once.
    if (modeController) return modeController->handleBattleOver(data);
    debugLine("making up battle results!");
    QMUIDataCollector::instance().addUIData(make<ShowResultsData>(QMBattleModeController::checkResult(data)));
    quit();
}

// Also runs for a battle that never began, hence the tests for null. Steps that depend on the
// battle type must stay above the line that resets it: in a bomb battle the weapon controller gets
// a blank `C4Sync`, and in an evil battle the assets manager frees that mode's models.
void QMBattle::quit() {
    debugLine("battle quit!");
    if (battleType() == BATTLE_BOMB && weaponController) weaponController->handleC4Sync(make<C4Sync>());
    QMGameEngine::s().gameState = GameStateConstants::ModuleState;
    QMStatusDataCollector::instance().addStatusData(make<BattleQuitData>());
    QMThreadProxy::instance().logicThread()->addOneRenderCtrlCmd(
        make<RenderCtrlCmd>(RenderCtrlCmd::TYPE_3DRESOURCE_DISPOSE_DATA));
    if (modeController && modeController->mode) modeController->mode->dispose(); // its timers end with the battle
    if (scene) scene->dispose();
    // Cleared so that a second `quit` doesn't dispose the scene again.
    scene = nullptr;
    if (battleType() == BATTLE_EVIL) assetsManager->disposeEvil();
    setBattleType(BATTLE_UNKNOWN);
    isRunning = false;
    _status = 0;
    // With `isRunning` now false, this flag alone keeps a late begin state from starting the
    // battle again.
    ending = true;
}

// Only notes the wish. `changeSideImmediately` carries it out on the interface and clears the
// note, so that it isn't left pending.
void QMBattle::changeSideNextReborn() { needChangeSide = true; }
void QMBattle::changeSideImmediately() {
    QMUIDataCollector::instance().addUIData(make<VanishTextTipShowData>("change_side"));
    QMUIDataCollector::instance().addUIData(make<SwapSideData>());
    needChangeSide = false;
}

// --- Settings ----------------------------------------------------------------------------------------------------

/// Reports the size of the current camera's picture to the render side.
void QMBattle::sendResolution() const {
    // Needs a current camera. The first value sent is 2 while the camera hovers and 1 otherwise,
    // followed by the width and height cut to whole numbers.
    const Camera& camera = *cameraController->currentCamera->camera();
    QMStatusDataCollector::instance().addStatusData(make<CameraResChgData>(
        cameraController->isHovering() ? 2 : 1, toInt32(camera.viewWidth), toInt32(camera.viewHeight)));
}

void QMBattle::onResize(int32_t viewLevel, double width, double height) {
    // Kept even if there is no camera controller yet. With one, the new resolution must be set
    // before `sendResolution`, which reads the size back from the camera.
    _viewLevel = viewLevel;
    if (!cameraController) return;
    cameraController->onResize();
    cameraController->resetResolution(viewLevel, width, height);
    sendResolution();
}
// Without a camera controller the value isn't kept here, unlike the view level in `onResize`.
void QMBattle::setQuality(int32_t quality) {
    if (cameraController) cameraController->setQuality(quality);
}
void QMBattle::setBrightness(int32_t brightness) {
    if (cameraController) cameraController->setBrightness(brightness);
}
void QMBattle::refreshAllResource() {
    if (world) world->refreshAllResource();
}

} // namespace qm
