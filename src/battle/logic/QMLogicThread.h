#pragma once
#include "battle/logic/QMRenderDataSync.h"
#include "platform/core/List.h"

#include <functional>
#include <unordered_map>
#include <vector>

class Channel;
class Value;

namespace qm {

struct BattleInit;
struct BitmapTextureUploadDataRe;
struct LogicCmdBundle;
struct LogicCtrlCmd;
struct NetCmd;
struct RenderCtrlCmd;
struct UserCmd;
struct ServerTimeData;
class QMAssetsManager;
class QMBattle;

/// The logic worker's main object. Handles each bundle from the render side in a fixed order: its commands, network
/// messages and input, then a step of the battle. Sends back the step's frame, and last the commands that were queued
/// meanwhile.
class QMLogicThread : public Object {
public:
    QMLogicThread();
    ~QMLogicThread() override;
    void initThread();

    // --- To the render side --------------------------------------------------------------------------------------
    /// Sends a command: during a battle after the frame of the current bundle, else at once.
    void addOneRenderCtrlCmd(const Ref<RenderCtrlCmd>& cmd);
    void sendRenderCtrlCmd(const Ref<RenderCtrlCmd>& cmd); // sends it at once
    /// Reports a failure that was caught, and after which the battle goes on.
    void createLogErrorMessage(const std::string& text);

    // --- From the render side ------------------------------------------------------------------------------------
    void handleCtrlCmd(const List<Ref<LogicCtrlCmd>>& cmds);
    void handleNetCmd(const NetCmd& cmd);
    void handleUserCmd(const UserCmd& cmd);

    /// What carries out each type of command. Commands without an entry are skipped.
    using CtrlCmdHandler = std::function<void(const Value& data)>;
    std::unordered_map<int32_t, CtrlCmdHandler> ctrlCmdHandlers;

    Ref<QMBattle> battle; // null outside battles
    Ref<QMAssetsManager> assetsManager;

private:
    void handleWorkerState();
    void handleLogicCmd();
    void handleBundle(const LogicCmdBundle& bundle);
    void step(const LogicCmdBundle& bundle);
    void parseModels();
    void sendFrame(double deltaTime);
    void sendQueue();

    void addTableCommands(), addClientCommands(), addBattleCommands(), addPlayerCommands(), addDebugCommands();
    /// Registers the handler of a command that is skipped without a battle.
    void inBattle(int32_t type, CtrlCmdHandler handler);
    void handleBattleInit(ByteArray& initData);
    Ref<QMBattle> createBattle(const BattleInit& init);
    void handleAddPlayer(ByteArray& player);
    void handleRemovePlayer(int32_t bID);
    void handleBitmapTextureUploadRe(const BitmapTextureUploadDataRe& texture);
    void changePack(int32_t packIndex);
    static void initVersionConfig(const Value& data), initPropsConfig(const Value& data),
        initAbilityConfig(const Value& data), initBoxConfig(const Value& data), initAnimConfig(const Value& data),
        initMonsterConfig(const Value& data), initRoomConfig(const Value& data), initChallengeConfig(const Value& data),
        initMapWayPointConfig(const Value& data);
    static void initVipConfig(const Value& /*data*/) {} // does nothing: no battle uses this table
    static void handleSoundStop(const Value& data);
    static void handleServerTime(const ServerTimeData& time);
    void handleBattleBeginState(const Value& message);
    void handleToolConfig(ByteArray& settings);
    void handleToolVolumes(ByteArray& volumes);
    void handleServerMessages(const List<Ref<ByteArray>>& messages);
    void handleForeign(const List<Ref<ByteArray>>& entries, const std::function<void(ByteArray&)>& handle);
    void handleKeys(ByteArray& keys);

    Ref<Channel> _renderToLogicChannel, _logicToRenderChannel, _renderDataChannel;
    QMRenderDataSync _renderDataSync;
    int32_t _logicSync = 0;
    int32_t _stopParseFrames = 1;
    std::vector<Ref<RenderCtrlCmd>> _renderCtrlCmdQueue;
};

} // namespace qm
