/*
 * Carries out the status section of a frame. `decodeAndHandle` passes the decoded records to the
 * table `actions`, whose lambdas write to the managers of the render thread, to `QMSoundPlayer`,
 * to the network session or to the battle's commands. Nothing is kept here between frames.
 * `readFrame` calls this before the UI section is read, so the HUD's records meet players and
 * modes that are already up to date.
 */
#include "battle/render/QMStatusDataHandler.h"

#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/entry/TrainCommand.h"
#include "battle/render/FrameActions.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderBomb.h"
#include "battle/render/model/QMRenderCamera.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/QMSoundPlayer.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

namespace {

// Used without a null check, so a render thread must exist before a frame is decoded. It is looked
// up on each call, which keeps the table below free of state.
QMRenderThread& thread() { return *QMThreadProxy::instance().renderThread(); }
QMBattleInfoManager& info() { return *thread().battleInfoManager; }

/// Updates the players, and skips those who have left.
void handlePlayerStatus(const PlayerStatusArrayData& data) {
    data.players.each([](const Ref<PlayerStatusData>& told) {
        if (const Ref<QMRenderPlayer> player = info().getPlayerByBid(told->bid)) player->decode(*told);
    });
}

void applyLevels(const LocalPveAbilityData& data) {
    const Ref<QMRenderPlayer>& player = info().localPlayer;
    // Without a local player the levels are dropped, not kept for later.
    if (!player) return;
    // The levels are absolute values that replace the old ones, so receiving the same record twice
    // changes nothing.
    player->firingRateLevel = data.firingRateLevel;
    player->harmfulnessLevel = data.harmfulnessLevel;
    player->reloadRateLevel = data.reloadRateLevel;
    player->moveSpeedLevel = data.moveSpeedLevel;
    player->grenadeVolumeLevel = data.grenadeVolumeLevel;
}

void handleRobotBattleOver() {
    // In other battles the record has no effect.
    if (info().battleType != QMBattleInfoManager::BATTLE_ROBOT) return;
    // Set before the call, so that the text is in place while `disposeBattle` runs.
    ZNetManager::s().ServerMsgStackInfo = "LadderProxy_LdQBtl.disposeBattle";
    BattleByRoomCommand::instance().disposeBattle();
}

/// The link to the relays; may be null in a battle without relays.
const Ref<ZGameSession>& session() { return ZNetManager::instance().gameSession(); }

// Each lambda is tied to its record by the type of its parameter. `BattleQuitData` merely sets
// `battleEnding`: `readFrame` still reads the UI and network sections and draws the picture before
// it quits, so the records that follow don't lose the battle's objects halfway.
// `RobotBattleOverData`, in contrast, acts at once, in the middle of the frame.
constexpr FrameActions<StatusRecords> actions(
    // --- Who is there --------------------------------------------------------------------------------------------
    [](const AddOtherPlayerData& data) {
        // The player is registered under `xid`, the same key by which `RemoveOtherPlayerData`
        // takes them out again; `bid` goes along as text.
        if (session()) session()->addOthersExecutor(data.xid, toText(data.bid));
    },
    [](const RemoveOtherPlayerData& data) {
        // Like its neighbours, does nothing in a battle without relays.
        if (session()) session()->removeOthersExecutor(data.xid);
    },
    [](const SessionQuitData&) {
        if (session()) session()->quit();
    },
    // --- The copies ----------------------------------------------------------------------------------------------
    [](const PlayerStatusArrayData& data) { handlePlayerStatus(data); },
    [](const MonsterStatusArrayData& data) { info().updateMonsters(data.monsters); },
    [](const ModeStatusData& data) {
        // Both ace fields come from the same record and are replaced together, so they don't
        // contradict each other.
        info().curAceBId = data.curAceBId;
        info().curGrayAceBIds = data.curGrayAceBIds.items();
    },
    [](const LocalPveAbilityData& data) { applyLevels(data); },
    [](const CameraStatusData& data) { info().camera->decode(data); },
    [](const BombStatusData& data) { info().bomb->decode(data); },
    [](const UpdateRealMoneyData& data) { QMGameEngine::s().chaPlayer->realMoney = data.realMoney; },
    // Ignored: the camera's type also comes with its status, and the stage's size is known on the render side.
    [](const CameraChgData&) {}, [](const CameraResChgData&) {},
    // --- Sounds --------------------------------------------------------------------------------------------------
    [](const SoundPlayData& data) { QMSoundPlayer::instance().handleSoundPlay(data.id, data.play, data.loops); },
    [](const SoundUpdateData& data) { QMSoundPlayer::instance().handleSoundUpdate(data.id, data.pan, data.volume); },
    // --- The battle's course -------------------------------------------------------------------------------------
    [](const DebugTextData& data) { debugLine(data.txt); },
    [](const SetGuideData&) { BattleByRoomCommand::instance().setGuide(); },
    [](const TrainStepData& data) { TrainCommand::instance().staTutorialStep(data.step); },
    [](const RobotBattleOverData&) { handleRobotBattleOver(); },
    [](const BattleQuitWithoutWinLooseData&) { thread().inBattleWithoutWinLoose = false; },
    [](const BattleQuitData&) { thread().battleEnding = true; });

} // namespace

QMStatusDataHandler& QMStatusDataHandler::instance() { return perWorker<QMStatusDataHandler>(); }

// The sections of a frame share one read position. This must run after the view has decoded its
// part and before `QMUIDataHandler`, or the bytes would be read as the wrong records.
void QMStatusDataHandler::decodeAndHandle(ByteArray& frame) {
    QMStatusDataCollector::decode(frame, [](const Ref<StatusData>& data) { actions.apply(*data); });
}

} // namespace qm
