// A battle's course on the render side: beginning and end, loading during it, the stage's size, and what players say.
#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/entry/TrainCommand.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/overlay/BattleChatView.h"
#include "battle/render/QMRenderThread.h"
#include "config/ToolConfig.h"
#include "constants/BattleConstants.h"
#include "constants/ChatConstants.h"
#include "constants/GameStateConstants.h"
#include "constants/OverlayConstants.h"
#include "hub/QMGameEngine.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/GpuStage.h"
#include "platform/loop/Clock.h"
#include "platform/loop/Worker.h"
#include "platform/render/View3D.h"
#include "platform/sound/SoundStore.h"
#include "util/StringUtil.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

using Info = QMBattleInfoManager;

namespace {

// Holds during a battle only: battleInit sets it, and battleQuit puts the hub's own FRAMERATE
// back.
constexpr double BATTLE_STAGE_RATE = 60;

// roomProxy, stage and session look their object up anew at each call, and the code below tests
// the result for null before using it.
Ref<RoomProxy> roomProxy() { return model<RoomProxy>(); }
const Ref<Stage>& stage() { return QMGameEngine::s()._stage; }
const Ref<ZGameSession>& session() { return ZNetManager::instance().gameSession(); }
// Gives a reference to one shared text that names the step under way. Each assignment replaces the
// one before, so it has to be made before the step starts. In leaveLadder the text of
// disposeBattle is followed by that of goMatchView.
std::string& workInProgress() { return ZNetManager::s().ServerMsgStackInfo; }

// Training is left out of these counts, whichever event is passed.
void countDay(Code::Id event, int32_t battleType) {
    if (battleType != Info::BATTLE_TRAIN) RuntimeDataCollector::count(event, QMGameEngine::getDay());
}

void goMatchView() {
    workInProgress() = "LadderProxy_LdQBtl.goMatchView";
    if (auto ladder = model<LadderProxy>()) ladder->goMatchView();
}
void disposeBattle() { BattleByRoomCommand::instance().disposeBattle(); }
/// Shows the ladder's match screen, unless a competition awaits the player: that has a screen of its own.
void leaveRobots() {
    const auto race = model<RaceProxy>();
    // A missing race model counts as not being in a competition, so the match screen is shown then
    // too.
    if (!race || !race->isInRace()) return goMatchView();
    model<LadderProxy>()->resetSingleGameInfo();
}

} // namespace

// --- Its beginning -----------------------------------------------------------------------------------------------

void QMRenderThread::battleInit(int32_t initType, const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                                const Ref<ToolConfig>& userToolData, const Ref<LadderBattleVO>& ladder) {
    view_ = make<View3D>(800, 600); // until `onResize` reads the stage's size
    UIManager::instance().onResize();
    battleInfoManager->init(initType, room, ladder, players);
    userToolData_ = userToolData;
    // battleQuit takes this handler out again with a new bind of the same object and method, so
    // the two calls must keep naming the same pair.
    if (session()) session()->registerAppMsgHandler(bind(this, &QMRenderThread::dispatchAppMsg));
    localJoinBattleTime = toInt32(double(Clock::runtimeMs()));
    askedServerTime_ = false;
    pacer_.beginBattle(userToolData);
    if (stage()) stage()->frameRate = BATTLE_STAGE_RATE;
    battleEnding = false;
    // The battle's type is read from battleInfoManager, so this has to stay after its init.
    countDay(Code::TOBE_BATTLE, battleInfoManager->battleType);
}

// Switches from loading to playing once the logic worker is ready: the hub's timer stops, the
// stage's frames take over, and the counters of the last battle start afresh. battleQuit undoes
// the timer, the listeners and the flags.
void QMRenderThread::handleLogicReady() {
    QMGameEngine::disposeTimer();
    QMGameEngine::Statics& hub = QMGameEngine::s();
    // Battle time starts with what has passed since the last request for the server's time. If
    // that was sent at 12000 ms and it is now 12450 ms, the sum starts at 450. battleQuit sets it
    // to -1.
    hub.adjustTimeSum = toInt32(double(Clock::runtimeMs())) - hub.lastReqTimeLocalTime;
    timeAnswered_ = Clock::runtimeMs();

    listenToStage(true);
    uiManager->init();
    BattleByRoomCommand::instance().isLoading = false;
    ioManager->init(battleInfoManager->localPlayer, userToolData_);

    // From here on loadResource takes its slower path for battles, and hasLostServer can report a
    // loss.
    inBattle = inBattleWithoutWinLoose = firstRender_ = true;
    // At the battle's 60 frames a second, 30 pictures are at least half a second.
    covered_ = PATIENCE;
    needPresent_ = false;
    // The allowed lead is the distance between these two numbers, so they must start equal.
    // Numbers left from an earlier battle would give a false distance.
    renderSync_ = logicSync_ = 0;
    pacer_.restart();
    // Whatever is measured from this time begins with the battle, so the time spent on loading
    // does not count.
    if (session()) session()->lastReceiveBcTime = toInt32(double(Clock::runtimeMs()));
    // From now on `onEnterFrame` takes the logic worker's commands.
    logicToRenderChannel->removeEventListener(Channel::CHANNEL_MESSAGE, bind(this, &QMRenderThread::handleRenderCmd));
    // battleInit has already counted TOBE_BATTLE. A battle whose logic worker never gets ready
    // therefore shows up in that count but not in this one.
    countDay(Code::ENTER_BATTLE, battleInfoManager->battleType);
}

void QMRenderThread::listenToStage(bool on) {
    if (!stage()) return;
    // The handlers are bound anew in each call, so removal depends on a bind of the same object
    // and method being equal to the one that was added. Adding and removing share this list so
    // that they cannot drift apart.
    const std::pair<std::string_view, EventHandler> events[] = {
        {"resize", bind(this, &QMRenderThread::onResize)}, {"enterFrame", bind(this, &QMRenderThread::onEnterFrame)}};
    for (const auto& [event, handler] : events)
        if (on) stage()->addEventListener(event, handler);
        else stage()->removeEventListener(event, handler);
}

// --- Its end -----------------------------------------------------------------------------------------------------

void QMRenderThread::battleQuit() {
    // Has to come before battleInfoManager is reset below, because the battle's type is read from
    // it.
    if (battleInfoManager->battleType == Info::BATTLE_ROBOT) leaveRobots();
    StartAIContants::s().isInAI = false;
    animationResourceReady = false;
    if (session()) session()->removeAppMsgHandler(bind(this, &QMRenderThread::dispatchAppMsg));
    // Lines still waiting belong to this battle's players and must not turn up in the next
    // battle's chat. The handler is removed first, so the session adds no more.
    appMsgQueue_.clear();
    battleInfoManager->reset();
    uiManager->dispose();
    ioManager->dispose();
    listenToStage(false);

    QMGameEngine::Statics& hub = QMGameEngine::s();
    hub.gameState = GameStateConstants::ModuleState;
    hub.adjustTimeSum = -1;
    if (stage()) stage()->frameRate = hub.FRAMERATE;
    if (hub.gpuStage) hub.gpuStage->visible = false;
    QMGameEngine::initTimer();
    UIManager::instance().onResize();

    // Without a view, onResize stops after it has set VIEW_X.
    view_ = nullptr;
    inBattle = battleEnding = needPresent_ = false;
    firstRender_ = true;
    QMThreadProxy::terminateLogicThread();
    // Comes last, when the UI, the input, the view and the logic worker have already been given
    // up.
    QMRenderAssetsManager::instance().disposeAll3DResources();
}

/// Leaves the battle. If a server runs the battle, this only asks the server, whose answer then ends the battle here.
/// Other battles end at once.
void QMRenderThread::errorExist(int32_t battleType) {
    const Ref<RoomProxy> room = roomProxy();
    // The kind of room is looked at before the kind of battle. A robot battle in a ladder room
    // takes the first branch below, and the BATTLE_ROBOT branch is for robot battles without such
    // a room.
    const bool ladder = room && room->room && room->room->fightType == RoomVO::LADDER;
    if (ladder) {
        if (battleType != Info::BATTLE_ROBOT) ZNetManager::instance().notifyServer("QuitLadderBattle");
        // If no ladder battle counts as running any more, there is no answer to wait for, and the
        // battle is closed here.
        if (!ZNetManager::instance().inLadderBattle()) leaveLadder();
    } else if (battleType == Info::BATTLE_TRAIN) {
        disposeBattle();
        sendNotification(Names::DISPOSE_BATTLE_TALK_VIEW);
        sendNotification(Names::DISPOSE_SET_VIEW);
        TrainCommand::instance().gotoChannel();
    } else if (battleType == Info::BATTLE_ROBOT) {
        if (!ZNetManager::instance().inLadderBattle()) return leaveLadder();
        workInProgress() = "LadderProxy_LdQBtl.disposeBattle";
        disposeBattle();
    } else if (battleType == Info::BATTLE_CHALLENGE) {
        leaveChallenge();
    } else {
        // Nothing is closed here: the battle goes on until the server's answer arrives.
        ZNetManager::instance().notifyServer("QuitLadderBattle");
    }
}

void QMRenderThread::leaveLadder() {
    ZNetManager::instance().exitLadderBattle();
    debugLine("Self Quit Battle but alread not int ladder battle");
    workInProgress() = "LadderProxy_LdQBtl.disposeBattle";
    disposeBattle();
    goMatchView();
}

void QMRenderThread::leaveChallenge() {
    disposeBattle();
    // The room model outlives the battle, so the room is emptied by hand. With its room gone,
    // errorExist no longer takes the player to be in a ladder room.
    if (const Ref<RoomProxy> room = roomProxy()) {
        room->players.removeAll();
        room->room = nullptr;
        room->removeDispatch();
    }
    sendNotifications({Names::DISPOSE_BATTLE_TALK_VIEW, Names::DISPOSE_SET_VIEW, Names::SHOW_CONTAINER_VIEW,
                       Names::SHOW_FANDC_VIEW, Names::MOBILE_SHOW_TOPMENU_VIEW, Names::SHOW_HALL_ALL,
                       Names::SHOW_CHALLENGE_VIEW});
}

/// True when the server is out of reach and the battle needs it. Battles whose result is already known, the training
/// course and battles against robots can end without the server.
bool QMRenderThread::hasLostServer() const {
    const int32_t type = battleInfoManager->battleType;
    // A challenge counts as needing the server here, although errorExist leaves one without asking
    // it.
    const bool needsServer = type != Info::BATTLE_TRAIN && type != Info::BATTLE_ROBOT;
    return inBattleWithoutWinLoose && needsServer && !ZNetManager::instance().reachesServer();
}

/// Leaves the battle at once: without the server nobody else sees this player, and a request to leave would get no
/// answer.
void QMRenderThread::loseServer() {
    stopAllSounds();
    battleQuit();
    QMGameEngine::addSystemExitEvent();
    // The player is told last, after battleQuit has taken down the battle's UI.
    tellNetworkLost();
}

// --- Models that it turns out to need ----------------------------------------------------------------------------

void QMRenderThread::loadResource(bool showProgress) {
    if (!inBattle) {
        Mesh3DLoadThread& loader = Mesh3DLoadThread::instance();
        // Returns before moveIds, so ids wanted in the meantime stay with the assets manager until
        // a later call finds the loader idle.
        if (loader.isRunningAchi()) return;
        moveIds();
        if (!loader.toBeLoadedMesh3Ds.empty()) loader.loadAchi(showProgress);
    } else if (++loadPasses_ > 1) {
        // Runs at every second call. The counter starts at 10, so the first call makes it 11 and
        // loads. It then restarts at 0, the next call makes it 1 and does nothing, and the one
        // after makes it 2 and loads.
        loadInBattle(showProgress);
        loadPasses_ = 0;
    }
}

/// Loads the missing models, or sounds if no model is missing. Models and sounds are never loaded at the same time.
void QMRenderThread::loadInBattle(bool showProgress) {
    constexpr int32_t patience = 10;
    Mesh3DLoadThread& loader = Mesh3DLoadThread::instance();
    QMRenderAssetsManager& assets = QMRenderAssetsManager::instance();
    if (loader.isRunningAchi()) {
        ++stalledLoads_;
    } else if (!assets.isLoadingSound) {
        // Ids are handed over only while the loader is idle, so its list does not change under a
        // running load.
        moveIds();
        if (loader.toBeLoadedMesh3Ds.empty()) {
            assets.checkLoadSound();
        } else {
            loader.loadAchi(showProgress);
            stalledLoads_ = 0;
        }
    }
    // Counts the passes that found the loader still busy. The 11th in a row exceeds the patience
    // of 10, and as loadInBattle runs at every second call, that is about 22 calls after the load
    // began. The count returns to 0 when a new load starts, so until then the check is repeated in
    // each pass.
    if (stalledLoads_ > patience) loader.checkLoadAchi();
}

void QMRenderThread::moveIds() {
    Mesh3DLoadThread& loader = Mesh3DLoadThread::instance();
    // The exchange empties the manager's set while the loop walks the old contents, so an id is
    // handed over once and ids added meanwhile wait for the next call. Models that are already
    // loaded are dropped.
    for (const std::string& id : std::exchange(QMRenderAssetsManager::instance().toBeLoadedMesh3Ds, {}))
        if (!loader.loadedMesh3Ds.contains(id)) loader.toBeLoadedMesh3Ds.insert(id);
}

// --- The stage's size --------------------------------------------------------------------------------------------

/// Share of the stage's width and height that the view fills. A smaller view has less to draw.
static double visiblePart(int32_t viewLevel) { return viewLevel == 1 ? 0.8 : viewLevel == 2 ? 0.6 : 1; }

void QMRenderThread::onResize() {
    // A height of 0 would make the division below fail, so the old sizes are kept.
    if (!stage() || stage()->stageHeight() == 0) return;
    const double width = stage()->stageWidth(), height = stage()->stageHeight();
    // VIEW_Y stays fixed and VIEW_X follows the stage's proportions. Were VIEW_Y 600, a stage of
    // 1200 x 800 would give 900.
    OverlayConstants::s().VIEW_X = toInt32(double(OverlayConstants::s().VIEW_Y) * width / height);
    if (!view_) return;
    view_->width = stage()->stageWidth();
    view_->height = stage()->stageHeight();
    const Ref<GpuStage>& gpu = QMGameEngine::s().gpuStage;
    // Without a context the scissor, the HUD and the logic worker keep their earlier size until
    // the next call.
    if (!gpu || !gpu->context()) return;

    gpu->width = width, gpu->height = height; // stretches the last picture until the next one is drawn
    const double part = visiblePart(uiManager->viewLevel());
    // The smaller view is centred, with half of the remainder on each side. At view level 1 a
    // stage of 1000 x 600 gives a rectangle of 800 x 480 that starts at 100, 60.
    scissor_ = {width * (1 - part) * 0.5, height * (1 - part) * 0.5, width * part, height * part};
    gpu->context()->setScissorRectangle(scissor_.x, scissor_.y, scissor_.width, scissor_.height);
    uiManager->onResize();
    if (battleInfoManager->battleType == Info::BATTLE_TRAIN) TrainCommand::instance().resizeUI();

    auto data = make<ResizeData>();
    data->viewLevel = uiManager->viewLevel();
    // The logic worker gets the stage's full size together with the view level, not the reduced
    // rectangle. It arrives with the next bundle of commands.
    data->width = width;
    data->height = height;
    addOneCtrlCmd(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_RESIZE_DATA, data));
}

// --- What players say --------------------------------------------------------------------------------------------

void QMRenderThread::renamePlayer(int32_t bid, const std::string& name) {
    // An unknown bid is ignored. Chat lines take the sender's name from this same field when they
    // are shown.
    if (const Ref<QMRenderPlayer> shown = battleInfoManager->getPlayerByBid(bid))
        shown->playerBattleVo->player->name = name;
}

// Only stores the line, whenever it may arrive. handleAppMsgQueue checks and shows it later, and
// battleQuit throws away what is left.
void QMRenderThread::dispatchAppMsg(const std::string& xaddr, const Value& data) {
    appMsgQueue_.push_back({xaddr, data});
}

/// Shows the waiting chat lines, each under its sender's own name. Anybody linked to the relay can send such messages,
/// so kinds of lines that the battle's chat never sends are ignored.
void QMRenderThread::handleAppMsgQueue() {
    constexpr int32_t kinds[] = {ChatConstants::CURRENT, ChatConstants::TEAM, ChatConstants::SILIAO};
    // The whole queue is taken out first, so a line that arrives during the loop cannot disturb it
    // and waits for the next call.
    for (const AppMsg& message : std::exchange(appMsgQueue_, {})) {
        const Value& line = message.data;
        // The sender is found by the address that the message came from, not by anything written
        // in it. Lines from an address that belongs to no player of this battle are dropped.
        const Ref<QMRenderPlayer> sender = battleInfoManager->netPlayers.getValue(message.xaddr);
        if (line["data"].toText() != ZGameSession::QMBATTLECHATMSG || !sender) continue;
        const int32_t status = line["status"].toInt32();
        if (std::ranges::find(kinds, status) == std::end(kinds)) continue;
        // A team line from the other team is dropped here, on the receiving side.
        if (status == ChatConstants::TEAM &&
            sender->playerBattleVo->team != battleInfoManager->localPlayer->playerBattleVo->team)
            continue;
        uiManager->updateChatView(StringUtil::chatLine(line["content"].toText()), status,
                                  sender->playerBattleVo->player->name, line["isFB"].isTrue());
    }
}

} // namespace qm
