// Who takes part and what he carries; and the ways out of a battle or its loading.
#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/BoxConfig.h"
#include "config/GameBoxConfig.h"
#include "config/ToolConfig.h"
#include "constants/GameStateConstants.h"
#include "constants/LoadConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/vo/box/BoxVO.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/LocalStorage.h"
#include "platform/sound/SoundStore.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

// Collects the ids of the models a battle needs, loads those the loader does not have, and takes
// the player out of a battle or its loading. loadAchi() gathers the ids for the whole battle,
// addPlayer() those of one who joins later; both use collect() and want(). disposeBattle() quits a
// running battle or ends an unfinished load through endLoading(). askBeginState() and
// quitBattleBeforeBStat() deal with a server that does not answer. The backLadderView(),
// backTeamSquad() and backRaceView() exits go through leaveLoading(), which clears isLoading, so a
// second exit does nothing.
static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
static QMRenderAssetsManager& assets() { return QMRenderAssetsManager::instance(); }
static Mesh3DLoadThread& loading() { return Mesh3DLoadThread::instance(); }
// --- What must be loaded -----------------------------------------------------------------------------------------

static bool isMissing(const std::string& id) {
    // An id that the loader has already queued counts as present, so it is not asked for again.
    return !loading().loadedMesh3Ds.contains(id) && !loading().toBeLoadedMesh3Ds.contains(id);
}

// Queues in the asset manager's set, although the check looks at the loader's two sets.
void BattleByRoomCommand::want(const std::string& id) {
    if (isMissing(id)) assets().toBeLoadedMesh3Ds.insert(id);
}

// Covers the character, the seven weapon slots of each package and the adornments. An empty slot
// is null and is skipped.
void BattleByRoomCommand::collect(const PlayerBattleVO& player) {
    want(toText(player.player->rid));
    for (const Ref<PackageVO>& package : player.packages.getArray())
        for (const Ref<WeaponVO>& weapon : {package->primaryWeapon, package->secondaryWeapon, package->meleeWeapon,
                                            package->grenade, package->bomb, package->flashBomb, package->somkeBomb})
            if (weapon) want(toText(weapon->id));
    for (const Ref<BattleAdornment>& adornment : player.adornments.getArray()) want(toText(adornment->id));
}

/// Loads the models of all characters and weapons of a challenge stage. A robot whose model is missing would look like
/// another character.
void BattleByRoomCommand::collect(const ChallengeLevel& stage) {
    // These three are wanted for every stage, whichever robots it has.
    for (const char* id : {"202", "203", "305"}) want(id);
    // Both sides are walked round by round. An id of 0 is skipped, so a robot with roleId 2501 and
    // wId 0 adds only its character.
    for (const std::vector<ChallengeRoundAI>* rounds : {&stage.teammate, &stage.enemy})
        for (const ChallengeRoundAI& round : *rounds)
            for (const ChallengeAI& robot : round.ai)
                for (const int32_t id : {robot.roleId, robot.wId})
                    if (id != 0) want(toText(id));
}

// Fills both queues, first with what this battle needs and then with the general preloads, and
// starts one load for all of it at the end.
void BattleByRoomCommand::loadAchi() {
    const int32_t mode = _room->mode->modeId;
    // Only one of the three branches runs. A bomb or infection battle whose own model is already
    // there falls through to the challenge test.
    if (mode == RoomMode::BOMB && isMissing("1000")) want("1000");
    else if (mode == RoomMode::INFECTION && isMissing("820")) want("820");
    else if (_challenge) collect(*_challenge);
    for (const Ref<PlayerBattleVO>& player : _players.getArray()) collect(*player);

    const GameBoxConfig& box = GameBoxConfig::instance();
    // The configured models come as a record of weapon kinds with their ids, plus one role. An id
    // of 0 means there is nothing to load.
    if (box.open && !box.gbSettings.none()) {
        const Value model = box.gbSettings["model"], weapons = model["weapon"];
        for (const auto& [kind, id] : weapons.members())
            if (id.toInt32() != 0) want(id.toText());
        if (model["role"].toInt32() != 0) want(model["role"].toText());
    }

    Mesh3DLoadThread::Ids& pending = loading().toBeLoadedMesh3Ds;
    // Unlike want(), this puts the id straight into the loader's own queue.
    auto load = [&pending](std::string id) {
        if (isMissing(id)) pending.insert(std::move(id));
    };
    for (const Ref<BoxVO>& kind : BoxConfig::instance().boxes.getArray())
        if (kind->weapon > 0) load(toText(kind->weapon));
    for (std::string_view id : PreloadConstants::preLoadWeapons) load(std::string(id));
    for (std::string_view id : PreloadConstants::preLoadCharactor) load(std::string(id));
    // Must stay last, because ids queued after this call would miss the load it starts.
    render().loadResource(true);
}

/// The first battle on a device runs at a frame rate that any device can hold.
void BattleByRoomCommand::setFirstDefaults() {
    constexpr int32_t fpsSlot = 32, qualitySlot = 33, fps = 50;
    // Without shared storage the marker could not be kept, so no defaults are applied at all.
    if (!PreLoader::s().sharedState) return;
    try {
        const Ref<StorageRecord> device = LocalStorage::open("qmbattleset");
        if (device->has("benchmark1")) return;
        // The marker is flushed before any setting changes. If a later step throws, the defaults
        // are not tried again at the next battle. It belongs to the device while the settings
        // belong to the account, so a second account on the same device gets no defaults.
        device->set("benchmark1", 1);
        device->flush();
        _userToolData->defaultFps = fps;
        const Ref<StorageRecord> settings = LocalStorage::open("toolCfg_" + QMGameEngine::s().chaPlayer->account);
        settings->set(fpsSlot, fps);
        const auto tools = model<ToolProxy>();
        // A quality in the tool data that differs from the current one counts as the player's own
        // choice and is kept: with 3 there and 2 here, only the frame rate changes. Without tool
        // data the quality becomes 1.
        const bool isChosen = tools && tools->initData && tools->initData->quality != _userToolData->quality;
        if (!isChosen) {
            _userToolData->quality = 1;
            settings->set(qualitySlot, "1");
        }
        settings->flush();
    } catch (const IoError& fault) { debugLine(fault.what()); } // a full disk must not stop the battle
}

// --- Players come and go -----------------------------------------------------------------------------------------

void BattleByRoomCommand::addPlayer(int32_t bID) {
    // The player must already be in _players; an unknown id is ignored.
    const Ref<PlayerBattleVO> player = _players.getValue(toText(bID));
    if (!player) return;
    collect(*player);
    // Starts an extra load only between LOADING and WAIT_MAP. In other states the ids are just
    // queued.
    if (_parseState >= LOADING && _parseState <= WAIT_MAP) render().loadResource(false);
    render().sendAddPlayerToLogic(player);
}

// Only tells the logic side; the entry in _players stays.
void BattleByRoomCommand::removePlayer(int32_t bID, bool tabRemove) {
    render().sendRemovePlayerToLogic(bID, tabRemove);
}

// --- Out of the battle -------------------------------------------------------------------------------------------

void BattleByRoomCommand::disposeBattle() {
    stopAllSounds();
    QMGameEngine::addSystemExitEvent();
    if (const Ref<Stage>& stage = QMGameEngine::s()._stage) stage->setFocus({});
    // The pending timer of askBeginState() compares its own start time with this field, so 0 makes
    // it do nothing.
    _askedBeginState = 0;
    // The view exists but the battle has not begun, so there is no running battle to quit and the
    // loading is ended instead.
    const bool waitsForServer = render().view() && !render().inBattle;
    if (_parseState != DONE || isLoadingError || waitsForServer) return endLoading();
    disposeLoading(); // the loading screen is still open if no picture was shown yet
    render().sendBattleQuitToLogic();
}

// --- Out of its loading ------------------------------------------------------------------------------------------

void BattleByRoomCommand::askBeginState() {
    constexpr int64_t patience = 15'000;
    ZNetManager::instance().notifyServer("BattleBeginState");
    // The time also serves as a ticket: a newer request overwrites it, and the older timer then
    // finds a different value and returns.
    const int64_t asked = _askedBeginState = Clock::runtimeMs();
    EventLoop::current().after(patience, guarded(this, [this, asked] {
                                   // If there is no view, the player has left the battle.
                                   if (asked != _askedBeginState || receivedBState || !render().view()) return;
                                   quitBattleBeforeBStat();
                               }));
}

// Works in two phases. The first call marks the error, starts the clock and asks the server once
// more; without a server it gives up at once. Later calls give up properly when the state has
// arrived, or report a lost network once more than 10,000 ms have passed. Counted from
// askBeginState(), that is at least 15 + 10 = 25 seconds.
void BattleByRoomCommand::quitBattleBeforeBStat() {
    if (!std::exchange(isLoadingError, true)) {
        _startLoadTime = Clock::runtimeMs();
        setFramed(true);
        if (hasServer()) return ZNetManager::instance().notifyServer("BattleBeginState");
    }
    if (receivedBState || !hasServer()) return giveUp();
    constexpr int64_t patience = 10'000;
    if (Clock::runtimeMs() - _startLoadTime <= patience) return;
    setFramed(false);
    disposeLoading();
    tellNetworkLost();
}

// Shared by disposeBattle() and giveUp(). Clearing isLoadingError lets quitBattleBeforeBStat()
// begin again with its first phase in the next battle.
void BattleByRoomCommand::endLoading() {
    setFramed(false);
    _parseState = DONE;
    isLoading = isLoadingError = false;
    assets().disposeLoaders();
    loading().removeAchiBulkLoader();
    assets().disposeByteArrays();
    render().battleQuit();
    disposeLoading();
    QMGameEngine::addSystemExitEvent();
}

/// Leaves a battle whose loading has failed. A battle that a server runs has begun there by now, so the server gets the
/// same request as when a player leaves a running battle.
void BattleByRoomCommand::giveUp() {
    // Comes first, so that the loading screen is closed before the home view and the tip are
    // requested.
    endLoading();
    if (againstRobots()) sendNotification(Names::MOBILE_SHOW_HOME_VIEW);
    else if (_challenge) render().errorExist(QMBattleInfoManager::BATTLE_CHALLENGE);
    else ZNetManager::instance().notifyServer("QuitLadderBattle");
    sendNotification(Names::SHOW_TIP_VIEW, "出现错误，请重新进入游戏！");
}

// Only writes a log line; the loading goes on.
void BattleByRoomCommand::backHome() {
    if (isLoading) debugLine("battle over while loading");
}

// Returns whether a load was really abandoned. Callers must stop on false, or they would open
// lobby screens over a running battle.
bool BattleByRoomCommand::leaveLoading() {
    if (!isLoading) return false;
    ZNetManager::instance().exitLadderBattle();
    setFramed(false);
    debugLine("battle over while loading: back to the lobby");
    QMGameEngine::s().gameState = GameStateConstants::ModuleState;
    isLoading = false;
    _parseState = DONE;
    loading().removeAll();
    // Both flags are cleared with the queues, so the next battle starts its map and sky loads
    // afresh.
    loading().startMapLoad = loading().startSkyboxLoad = false;
    QMGameEngine::addSystemExitEvent();
    return true;
}

void BattleByRoomCommand::backLadderView() {
    if (!leaveLoading()) return;
    sendNotifications({Names::DISPOSE_BATTLE_LOADING, Names::SHOW_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW,
                       Names::MOBILE_SHOW_TOPMENU_VIEW, Names::SHOW_FRIEND_VIEW, Names::SHOW_TALK_VIEW});
    // Without a room the match type is unknown, so only the general lobby views are shown. The
    // same happens for a type other than 0 or 1.
    if (!_room) return;
    const auto ladder = model<LadderProxy>();
    if (_room->matchType == 0) {
        ladder->resetSingleGameInfo();
        sendNotification(Names::SHOW_LADDER_SM_VIEW);
    } else if (_room->matchType == 1) {
        ladder->removeOtherTeamPlayers(); // also ends the search, which the screen would otherwise show as running
        sendNotification(Names::SHOW_LADDER_TM_VIEW);
    }
}

void BattleByRoomCommand::backTeamSquad() {
    if (!leaveLoading()) return;
    // If the team screen is gone there is no team room to return to, so the player lands on the
    // home view.
    if (!hasScreen("UITeamMediator")) {
        sendNotification(Names::DISPOSE_BATTLE_LOADING);
        return sendNotification(Names::MOBILE_SHOW_HOME_VIEW);
    }
    sendNotifications({Names::DISPOSE_BATTLE_LOADING, Names::SHOW_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW,
                       Names::MOBILE_SHOW_TOPMENU_VIEW, Names::RETURN_TEAM_BATTLE_ROOM_VIEW, Names::SHOW_TALK_VIEW,
                       Names::SHOW_FRIEND_VIEW});
}

void BattleByRoomCommand::backRaceView() {
    if (!leaveLoading()) return;
    disposeLoading();
    model<RaceProxy>()->goRaceView();
}

} // namespace qm
