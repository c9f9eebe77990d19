// What the logic worker asks of the render side, besides its frames.
#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/QMRenderThread.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Worker.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

// One row of the table in `receiverOf`: a command type and the function that carries it out. The
// function is a plain pointer, to which captureless lambdas and static methods convert, so the
// whole table can be `constexpr`. The battle it acts on comes in as `thread`.
struct QMRenderThread::Receiver {
    int32_t type;
    void (*receive)(QMRenderThread& thread, const Value& data);
    bool isLast = false; // ends the battle: later commands are not read
};

namespace {
/// Passes a command's payload to a method of `QMRenderAssetsManager`.
template <auto method>
struct ToAssets;
// For methods with one parameter. `Data` is deduced from the method's signature, so a row of the
// table names only the method, and the payload is read as the type that this method expects.
template <class Data, void (QMRenderAssetsManager::*method)(const Data&)>
struct ToAssets<method> {
    static void receive(QMRenderThread&, const Value& data) {
        // A parameter type with an `element_type` is a handle: the payload is read as the type it
        // refers to, and the handle itself is passed on. Otherwise the method gets the object
        // behind the handle. In both cases the command is dropped if the payload can't be read as
        // that type.
        if constexpr (requires { typename Data::element_type; }) {
            if (auto content = data.as<typename Data::element_type>())
                (QMRenderAssetsManager::instance().*method)(content);
        } else if (auto content = data.as<Data>()) {
            (QMRenderAssetsManager::instance().*method)(*content);
        }
    }
};
// For methods without parameters: the payload is ignored, whatever it holds.
template <void (QMRenderAssetsManager::*method)()>
struct ToAssets<method> {
    static void receive(QMRenderThread&, const Value&) { (QMRenderAssetsManager::instance().*method)(); }
};
// Lets a row say just `toAssets<&Assets::uploadMap>` and leaves the choice between the two forms
// above to the compiler.
template <auto method>
constexpr auto toAssets = &ToAssets<method>::receive;

} // namespace

using Assets = QMRenderAssetsManager;
using Thread = QMRenderThread;

// Returns null for a type without a row. Give a type one row only, since the search stops at the
// first match.
const QMRenderThread::Receiver* QMRenderThread::receiverOf(int32_t type) {
    // Static, because the caller goes on using a pointer into the table after this function has
    // returned.
    static constexpr Receiver receivers[] = {
        {RenderCtrlCmd::TYPE_LOGIC_READY, [](Thread& thread, const Value&) { thread.handleLogicReady(); }},
        {RenderCtrlCmd::TYPE_BITMAP_TEXTURE_UPLOAD_DATA, toAssets<&Assets::uploadBitmapTexture>},
        {RenderCtrlCmd::TYPE_EVIL_DISPOSE_DATA, toAssets<&Assets::disposeEvil>},
        {RenderCtrlCmd::TYPE_GEOMETRY_UPLOAD_DATA, toAssets<&Assets::uploadGeometry>},
        {RenderCtrlCmd::TYPE_MAP_DISPOSE_DATA, toAssets<&Assets::disposeMap>},
        {RenderCtrlCmd::TYPE_MONSTER_DISPOSE_DATA, toAssets<&Assets::disposeMonster>},
        {RenderCtrlCmd::TYPE_PARTICLE_SYSTEM_UPLOAD_DATA, toAssets<&Assets::uploadParticleSystem>},
        {RenderCtrlCmd::TYPE_PROGRAM_UPLOAD_DATA, toAssets<&Assets::uploadProgram>},
        {RenderCtrlCmd::TYPE_VERTEX_UPDATE_DATA, toAssets<&Assets::updateVertex>},
        {RenderCtrlCmd::TYPE_BITMAP_TEXTURE_DISPOSE_DATA, toAssets<&Assets::disposeNameBoardBitmapTexture>},
        {RenderCtrlCmd::TYPE_SOUND_LOAD_DATA, toAssets<&Assets::loadSound>},
        {RenderCtrlCmd::TYPE_BATTLE_BEGIN_STATE_DATA,
         [](Thread&, const Value&) { BattleByRoomCommand::instance().askBeginState(); }},
        {RenderCtrlCmd::TYPE_THROW_ERROR_DATA, [](Thread& thread, const Value& data) { thread.onThrownError(data); },
         true},
        {RenderCtrlCmd::TYPE_LOG_ERROR_DATA, [](Thread& thread, const Value& data) { thread.onLoggedError(data); }},
        {RenderCtrlCmd::TYPE_ANIMATION_READY_DATA,
         [](Thread& thread, const Value&) { thread.animationResourceReady = true; }},
        {RenderCtrlCmd::TYPE_MAP_UPLOAD_DATA, toAssets<&Assets::uploadMap>},
        {RenderCtrlCmd::TYPE_3DRESOURCE_DISPOSE_DATA, toAssets<&Assets::disposeAll3DResources>},
        {RenderCtrlCmd::TYPE_WEAPON_CHANGE_DATA,
         [](Thread& thread, const Value& data) { thread.onWeaponChange(data); }},
        {RenderCtrlCmd::TYPE_PLAYER_SQUAT_DATA,
         [](Thread& thread, const Value& data) { thread.isSquat = data.isTrue(); }},
        {RenderCtrlCmd::TYPE_LOGIC_THREAD_START, [](Thread& thread, const Value&) { thread.isLogicRunning = true; }},
        {RenderCtrlCmd::TYPE_EXISTS_WHEN_LOADING, [](Thread& thread, const Value&) { thread.onExistsWhenLoading(); },
         true},
    };
    const auto* found = std::ranges::find(receivers, type, &Receiver::type);
    return found == std::end(receivers) ? nullptr : found;
}

void QMRenderThread::handleRenderCmd() {
    // Empties the queue in one call. The channel is tested again before each message, so the loop
    // also ends if a receiver has cleared it.
    while (logicToRenderChannel && logicToRenderChannel->messageAvailable()) {
        const auto cmd = logicToRenderChannel->receive().as<RenderCtrlCmd>();
        // A message that isn't a `RenderCtrlCmd` is skipped, as is a command of an unknown type
        // below; those behind it are still read.
        if (!cmd) continue;
        const Receiver* receiver = receiverOf(cmd->type);
        if (!receiver) continue;
        receiver->receive(*this, cmd->data);
        // What is still queued belongs to the battle that has just been left.
        if (receiver->isLast) return;
    }
}

// Takes over three numbers from one record. Its keys are in lower case throughout, unlike the
// names of the fields they fill.
void QMRenderThread::onWeaponChange(const Value& data) {
    preWeapon = data["preweapon"].toInt32();
    nextWeapon = data["nextweapon"].toInt32();
    curWeapon = data["curweapon"].toInt32();
}

static void countError(Code::Id event, const Value& data) {
    // A payload of another type still counts as an error, only with an empty text.
    const auto error = data.as<ThrowErrorData>();
    const std::string info = error ? error->errorInfo : "";
    debugLine("logic worker: " + info);
    // The day goes in front of the text, with a dot between: the text `x` on day `12` is reported
    // as `12.x`.
    RuntimeDataCollector::count(event, QMGameEngine::getDay() + "." + info);
}

void QMRenderThread::onLoggedError(const Value& data) { countError(Code::BATTLE_USERDATA_ERROR, data); }

// Reports the error first, then leaves the battle in one of two ways, depending on whether it has
// begun.
void QMRenderThread::onThrownError(const Value& data) {
    countError(Code::BATTLE_ENTERFRAME_ERROR, data);
    BattleByRoomCommand& starter = BattleByRoomCommand::instance();
    // Copied before `battleQuit`, so that `errorExist` gets the type of the battle whatever
    // quitting does to the manager.
    const int32_t battleType = battleInfoManager->battleType;
    // The training course and challenges never wait for the server's battle state.
    const bool begun = battleType == QMBattleInfoManager::BATTLE_TRAIN ||
                       battleType == QMBattleInfoManager::BATTLE_CHALLENGE || starter.receivedBState;
    if (!begun) {
        starter.quitBattleBeforeBStat();
        return listenToStage(false);
    }
    battleQuit();
    errorExist(battleType);
}

/// Leaves a room's battle that was over before it had loaded here.
void QMRenderThread::onExistsWhenLoading() {
    // The battle is closed on this side first; then the room is told, with the local player's
    // `bID`. Without a `RoomProxy` nobody is told.
    battleQuit();
    auto left = make<LdQBtl>();
    left->bid = QMGameEngine::s().chaPlayer->bID;
    if (auto room = model<RoomProxy>()) room->quitBattle(left);
}

} // namespace qm
