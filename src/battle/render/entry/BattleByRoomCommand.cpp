/*
 * Takes a battle from the chosen room through loading and parsing to the moment its data goes to
 * the logic worker. `startGame` resets the state and hooks `onEnterFrame` to the stage; from then
 * on, each frame checks the loaders and moves `_parseState` forward, from `WAIT_LOGIC` to `DONE`.
 * Looks are loaded before the map and sky, and parsing begins once all of them are in. The
 * progress bar also serves as a timeout for the early phases. `handOver` unhooks the frames and
 * sends the battle, while a failed load leaves through `quitBattleBeforeBStat`.
 */
#include "battle/protocol/BattleByRoomCommand.h"

#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "constants/BattleConstants.h"
#include "constants/GameStateConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/tutorials/TutorialManager.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

BattleByRoomCommand& BattleByRoomCommand::instance() { return perWorker<BattleByRoomCommand>(); }

static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
static QMRenderAssetsManager& assets() { return QMRenderAssetsManager::instance(); }
static Mesh3DLoadThread& loading() { return Mesh3DLoadThread::instance(); }
static std::string serverAndHour() { return PreLoader::s().InnerSID + "." + QMGameEngine::getHour(); }

// --- The start ---------------------------------------------------------------------------------------------------

void BattleByRoomCommand::startGame(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                                    const Ref<ToolConfig>& userToolData, const Ref<ChallengeLevel>& challenge,
                                    const Ref<LadderBattleVO>& ladder) {
    render().clearCmdList();
    // `WAIT_MAP` ends as soon as this flag is true. One left over from the previous battle would
    // hand over before the new logic worker is ready.
    render().animationResourceReady = false;
    _parseState = WAIT_LOGIC;
    _askedBeginState = 0;
    _percentCount = 6;
    _curPercentage = 0;
    _firstAttachTime = isLoading = true;
    isLoadingError = receivedBState = isNeedLoadMonster = isNeedLoadEvil = _needChangeSide = false;
    _room = room;
    _players = players;
    _userToolData = userToolData;
    _challenge = challenge;
    _ladder = ladder;
    // `againstRobots` looks through `_players`, so this has to follow the assignments above.
    StartAIContants::s().isInAI = againstRobots();
    debugLine("开始战斗素材加载");
    RuntimeDataCollector::count(Code::START_BATTLE_RES_LOAD, serverAndHour());
    // Drops the assets that the lobby's previews have loaded: they would count as loaded, but the new logic worker has
    // none of them.
    assets().disposeAll3DResources();
    // `startsPlace` requests the map and the sky only while these flags are false, so they are
    // reset for each battle, even if it uses the same map as the last.
    loading().startMapLoad = loading().startSkyboxLoad = false;
    loading().setMapComplete(false);
    loading().setSkyboxComplete(false);
    QMThreadProxy::instance().loadLogicThread();
    setFramed(true);
    _startLoadTime = Clock::runtimeMs();
    RuntimeDataCollector::count(Code::START_BATTLE, QMGameEngine::getDay());
    QMGameEngine::removeSystemExitEvent(); // until the battle is left
}

void BattleByRoomCommand::setFramed(bool on) {
    const Ref<Stage>& stage = QMGameEngine::s()._stage;
    if (on) stage->addEventListener("enterFrame", bind(this, &BattleByRoomCommand::onEnterFrame));
    else stage->removeEventListener("enterFrame", bind(this, &BattleByRoomCommand::onEnterFrame));
}

// --- Its frames --------------------------------------------------------------------------------------------------

void BattleByRoomCommand::onEnterFrame() {
    if (isLoadingError) return quitBattleBeforeBStat();
    if (_parseState == WAIT_LOGIC) return waitLogic();
    // The assets that all battles share come first: the rest builds on them.
    if (_parseState == START_LOADS && !loading().isRunningNormal()) startLoads();
    if (loading().hasGivenUp()) return quitBattleBeforeBStat();
    // The order matters. The map and sky are requested only after the looks are loaded, and the
    // frame that requests them ends here, so `isLoaded` is first asked one frame later.
    if (loadsLooks() || startsPlace() || !isLoaded()) return;
    switch (_parseState) {
    case LOADING:
        _curPercentage = 46;
        _parseState = PARSE_EXTRAS;
        return;
    case PARSE_EXTRAS:
        // From here on each frame does one step of parsing and returns, so the screen can be
        // redrawn between the extras and the map.
        countLoadTime();
        parseExtras();
        _parseState = PARSE_MAP;
        return;
    case PARSE_MAP:
        assets().parseMap(_room->mode->map);
        _parseState = WAIT_MAP;
        return;
    case WAIT_MAP:
        progress({16, 99, 98, 0});
        if (render().animationResourceReady) handOver();
        return;
    default: return;
    }
}

void BattleByRoomCommand::waitLogic() {
    // The bar creeps up to 15 while the logic worker starts. If the worker still isn't running
    // some 10 seconds after the bar got there, the battle is given up.
    if (!render().isLogicRunning) return progress({10, 100, 15, 10'000});
    _curPercentage = 15;
    // Restarts the timeout for the next phase. Otherwise the time already waited at 15 would count
    // against the loads.
    _firstAttachTime = true;
    _parseState = START_LOADS;
}

void BattleByRoomCommand::startLoads() {
    // Set first, so that the next frame doesn't start the same loads again.
    _parseState = LOADING;
    assets().sendPreResourceToLogic();
    OverlayTextureAtlasManager::atlasInit(); // the HUD's pictures are unpacked while everything else loads
    loadAchi();
    loading().loadNormalAnimations();
}

bool BattleByRoomCommand::loadsLooks() {
    if (!loading().isRunningNormal() && !loading().isRunningAnim() && !loading().isRunningAchi()) {
        _firstAttachTime = true;
        return false;
    }
    constexpr int32_t cap = 45;
    // The bound is one above the cap on purpose. At 45 the call must still get past the bound, or
    // the timeout of 15 seconds would never be checked. At 46, which `LOADING` sets, it must stop,
    // or the cap would pull the bar back to 45.
    progress({10, cap + 1, cap, 15'000});
    if (_curPercentage == cap) loading().checkLoadAchi();
    return true;
}

bool BattleByRoomCommand::startsPlace() {
    const Ref<MapConfig>& map = _room->mode->map;
    const int32_t mode = _room->mode->modeId;
    // This flag isn't set here, so the code relies on `loadMap` to set it; otherwise the map would
    // be requested again in each frame.
    if (!loading().startMapLoad) {
        debugLine("开始地图加载");
        loading().loadMap(map);
        // The exchange makes sure that the monsters are requested once and records that the battle
        // needs them, which `isLoaded` and `parseExtras` read later. The evils work in the same
        // way.
        if (mode == RoomMode::SURVIVAL && !std::exchange(isNeedLoadMonster, true)) loading().loadMonsters();
        else if (RoomSetVO::isInfection(mode) && !std::exchange(isNeedLoadEvil, true)) loading().loadEvils();
    }
    if (loading().startSkyboxLoad) return false;
    debugLine("开始天空盒加载");
    if (map->skyboxConfig) loading().loadSkybox(map->skyboxConfig);
    // Also set for a map without a sky. If it weren't, this method would return true forever and
    // the battle would never get to parsing.
    loading().startSkyboxLoad = true;
    return true;
}

bool BattleByRoomCommand::isLoaded() const {
    const Mesh3DLoadThread& sets = loading();
    return !sets.isRunningMap() && !sets.isRunningSkybox() && !sets.isRunningMonsters(isNeedLoadMonster) &&
           !sets.isRunningEvils(isNeedLoadEvil);
}

void BattleByRoomCommand::countLoadTime() const {
    // Whole seconds, rounded down: 4999 ms count as 4.
    const int64_t seconds = (Clock::runtimeMs() - _startLoadTime) / 1000;
    debugLine("所有战斗素材加载完毕, 共耗时" + std::to_string(seconds) + "秒.");
    RuntimeDataCollector::count(
        Code::inBucket(Code::BATTLE_RES_LOAD_COST, {5, 15, 30, 60, 120, 240}, static_cast<double>(seconds)),
        serverAndHour());
}

void BattleByRoomCommand::parseExtras() {
    if (isNeedLoadMonster) assets().parseMonsters();
    if (isNeedLoadEvil) assets().parseEvils();
}

// --- Progress ----------------------------------------------------------------------------------------------------

void BattleByRoomCommand::progress(const Phase& phase) {
    // The bar moves at every call after the first `frames` ones. With 10 frames, that is each 11th
    // call, but the first step comes at the 5th, because `startGame` sets the counter to 6.
    if (++_percentCount <= phase.frames || _curPercentage >= phase.bound) return;
    _percentCount = 0;
    _curPercentage = std::min(_curPercentage + 1, phase.cap);
    showProgress();
    if (_curPercentage < phase.cap || phase.patience == 0) return;
    // The first step that finds the bar at its cap only notes the time; later ones compare against
    // it. So patience counts from reaching the cap, not from the start of the phase. It is checked
    // only when the bar would move, so giving up can come a few frames late. A patience of 0 means
    // no limit, as in `WAIT_MAP`.
    if (std::exchange(_firstAttachTime, false)) _startLoadTimeOver = Clock::runtimeMs();
    else if (Clock::runtimeMs() - _startLoadTimeOver > phase.patience) quitBattleBeforeBStat();
}

void BattleByRoomCommand::showProgress(const std::string& text) const {
    Value body = Value::record({{"percent", _curPercentage}});
    if (!text.empty()) body.set("text", text);
    sendNotification(Names::RESET_PROGRESS, body);
}

void BattleByRoomCommand::disposeLoading() { sendNotification(Names::DISPOSE_BATTLE_LOADING); }

// --- The battle begins -------------------------------------------------------------------------------------------

void BattleByRoomCommand::handOver() {
    _curPercentage = 99;
    showProgress(lang("loading_parseeffect"));
    // From here `setNeedChangeSide` has no effect, so the flag that `initType` reads below can't
    // change any more.
    isLoading = false;
    assets().disposeLoaders();
    assets().deleteModels();
    _parseState = DONE;
    setFramed(false);
    setFirstDefaults();
    // Sent ahead of the battle's data, which goes out last, once the type is known.
    render().sendHostIDToLogic();
    const int32_t type = initType();
    if (type >= BattleInitData::INIT_ROBOT1 && type <= BattleInitData::INIT_ROBOT3)
        RuntimeDataCollector::count(Code::ROBOT_BATTLE_START, PreLoader::s().InnerSID + "." + QMGameEngine::getDay());
    render().sendBattleInitToLogic(type, _room, _players, _userToolData, _challenge, _ladder);
    QMGameEngine::s().gameState = GameStateConstants::BattleState;
}

bool BattleByRoomCommand::againstRobots() const {
    constexpr int32_t guideEnds = 9;
    // Players who haven't reached step 9 of the tutorial count as playing against robots, whoever
    // is in the room.
    if (QMGameEngine::s().chaPlayer->tutorialStep < guideEnds) return true;
    for (const Ref<PlayerBattleVO>& player : _players.getArray())
        if (player->player->address.starts_with("robot")) return true;
    return false;
}

bool BattleByRoomCommand::hasServer() const { return !_challenge && !againstRobots(); }

// The order of the checks decides: robots come before a ladder, and a ladder before a challenge.
// For a ladder battle this also uses up `_needChangeSide`, so a second call would return
// `INIT_LADDER` and lose the change of sides. Call it once per battle.
int32_t BattleByRoomCommand::initType() {
    if (againstRobots()) {
        constexpr int32_t beginner = 0, expert = 2;
        const int32_t level = TutorialManager::s().playerLevelIndex;
        // Levels other than 0 and 2 get the middle opponent; level 1, for example, gives
        // `INIT_ROBOT2`.
        return level == beginner ? BattleInitData::INIT_ROBOT1
               : level == expert ? BattleInitData::INIT_ROBOT3
                                 : BattleInitData::INIT_ROBOT2;
    }
    if (_ladder)
        return std::exchange(_needChangeSide, false) ? BattleInitData::INIT_LADDER_CHANGESIDE
                                                     : BattleInitData::INIT_LADDER;
    return _challenge ? BattleInitData::INIT_CHALLENGE : BattleInitData::INIT_BATTLE;
}

void BattleByRoomCommand::setNeedChangeSide() {
    // Requests outside of loading are dropped, and `startGame` clears the flag, so a change of
    // sides can't carry over into a later battle.
    if (isLoading) _needChangeSide = true;
}

void BattleByRoomCommand::setGuide() { QMGameEngine::s().chaPlayer->hallGuide = 5; }

} // namespace qm
