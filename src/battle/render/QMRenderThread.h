#pragma once
#include "battle/render/BroadcastWatchdog.h"
#include "battle/render/FramePacer.h"
#include "battle/render/FrameStatistics.h"
#include "loading/RenderSide.h"
#include "platform/core/Geometry.h"
#include "platform/data/HashMap.h"

#include <array>
#include <deque>
#include <string>
#include <vector>

class Channel;
class View3D;

namespace qm {

class ChallengeLevel;
class LadderBattleVO;
struct LogicCmdBundle;
struct LogicCtrlCmd;
class PlayerBattleVO;
class QMBattleInfoManager;
class QMBattleIOManager;
class QMBattleUIManager;
class QMRenderAssetsManager;
struct RenderCtrlCmd;
class RoomVO;
class ToolConfig;

/// The render side of a battle, in the primordial worker (the program's first one). Made at the start, serves every
/// battle in turn.
///
/// Until the logic worker is ready, the commands that it sends are carried out as they come. From then on everything
/// happens in passes, one in each frame of the `Stage`: a pass sends at most one bundle of commands, which the logic
/// worker answers with a frame of data, and reads at most one such answer.
class QMRenderThread : public IRenderThread {
public:
    static constexpr int CMD_MAX = 3; // bundles, filled in turn
    /// How far a bundle's number may be ahead of the last read frame's number: one less than there are frame buffers.
    static constexpr int LEAD = 2;
    static constexpr int TIMESCALE = 50;
    static constexpr int PATIENCE = 30; // the loading screen closes after this many pictures, even if none was complete
    static int32_t deltaMilisecond(double delta) { return toInt32(delta * TIMESCALE); }

    QMRenderThread();
    ~QMRenderThread() override;
    void initThread();

    const Ref<QMBattleInfoManager> battleInfoManager; // what is known of the battle
    const Ref<QMBattleUIManager> uiManager;           // UI on top of the battle's picture: tips, chat, menus
    const Ref<QMBattleIOManager> ioManager;           // input

    // --- The link to the logic worker; while there is none, what is sent is dropped ------------------------------
    Ref<Channel> renderToLogicChannel, logicToRenderChannel, renderDataChannel;
    void handleLoadLogicThread();       // called before the logic worker starts
    void handleLogicThreadTerminated(); // called after the logic worker was ended
    void handleRenderCmd();             // carries out the logic worker's waiting commands
    bool isLogicRunning = false;        // from the logic worker's first message until the worker is ended

    // --- What is sent to the logic worker before a battle --------------------------------------------------------
    void sendPreResourceToLogic(const Ref<LogicCmdBundle>& bundle); // adds all config tables, then sends the bundle
    void sendHostIDToLogic();
    /// Also begins the battle on the render side. `initType`: a constant of `BattleInitData`.
    void sendBattleInitToLogic(int32_t initType, const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                               const Ref<ToolConfig>& userToolData, const Ref<ChallengeLevel>& challenge = {},
                               const Ref<LadderBattleVO>& ladder = {});

    // --- At any time; during a battle they come with the next step -----------------------------------------------
    void sendRenderModeToLogic(int32_t renderMode, int32_t isConstrained);
    void sendServerTimeToLogic(int32_t lrtlTime, double serverTime, int32_t rttToServer);
    void sendPlatformToLogic(int32_t platform, const std::string& innerSID);

    // --- With the next step --------------------------------------------------------------------------------------
    void sendBattleQuitToLogic();
    void sendAddPlayerToLogic(const Ref<PlayerBattleVO>& player);
    void sendRemovePlayerToLogic(int32_t bid, bool tabRemove = true);
    void addOneCtrlCmd(const Ref<LogicCtrlCmd>& cmd);
    void addOneKeyEvent(const std::string& keyCode, bool pushDown);
    void addMouseMoveEvent(double dx, double dy, int32_t mouseEventFeature = 0);
    void addOneSerMsg(const Ref<ByteArray>& message) override;
    void addOneSU(const Ref<ByteArray>& envelope); // adds another player's state (a status unit) or his remote call
    void addOneMSA(const Ref<ByteArray>& batch);   // the monsters of a survival battle
    void clearCmdList();                           // empties the bundle that is being filled

    void sendCmdToLogic(const Ref<LogicCmdBundle>& bundle) override;

    // --- A battle ------------------------------------------------------------------------------------------------
    void battleQuit();
    void errorExist(int32_t battleType);              // leaves a battle, by the player's wish or after an error
    bool battleEnding = false;                        // the battle ends after the current frame
    int32_t localJoinBattleTime = 0;                  // when the battle began, ms since the program's start
    const Ref<View3D>& view() const { return view_; } // empty outside of a battle
    void loadResource(bool showProgress = false) override;
    void renamePlayer(int32_t bid, const std::string& name) override;
    /// Fits HUD and view to the stage's size.
    void onResize();
    /// Call it after each answer with the server's time: restarts the count of battle time since the last answer, and
    /// allows the next request.
    void resetAdjustTimeSum();

    // --- A line from another player ------------------------------------------------------------------------------
    void dispatchAppMsg(const std::string& xaddr, const Value& data);

    // --- Developers; nothing happens outside a battle ------------------------------------------------------------
    void handleDebugInfo(const std::string& info, const std::vector<std::string>& paras);
    void discardedWeapons(int32_t op);
    int32_t renderFlag() const { return statistics_.renderFlag(); }

    // --- Reported by the logic worker ----------------------------------------------------------------------------
    bool animationResourceReady = false;
    int32_t preWeapon = 1, curWeapon = 1, nextWeapon = 1; // weapon slots, for the HUD's strip of weapons
    bool isSquat = false;

private:
    struct Receiver;
    static const Receiver* receiverOf(int32_t type); // null for an unknown command
    void onWeaponChange(const Value& data);
    void onThrownError(const Value& data);
    void onLoggedError(const Value& data);
    void onExistsWhenLoading();

    void sendNowOrQueue(int32_t type, const Ref<Record>& data);
    LogicCmdBundle& bundle();

    // --- A battle's course ---------------------------------------------------------------------------------------
    void battleInit(int32_t initType, const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                    const Ref<ToolConfig>& userToolData, const Ref<LadderBattleVO>& ladder);
    void handleLogicReady();
    void listenToStage(bool on);
    void moveIds();
    void loadInBattle(bool showProgress);
    void leaveLadder(), leaveChallenge();

    // --- A pass --------------------------------------------------------------------------------------------------
    void onEnterFrame();
    bool hasLostServer() const;
    void loseServer();
    void askServerTime();
    Ref<ByteArray> getRenderData();
    void handleLogic();
    void sendBattleCmdToLogic(double deltaTime);
    void readFrame(ByteArray& frame);
    void draw();
    void present();
    void handleAppMsgQueue();

    std::deque<Ref<ByteArray>> renderData_; // frames, oldest first
    std::array<Ref<LogicCmdBundle>, CMD_MAX> bundles_;
    size_t cmdIndex_ = 0;
    int32_t renderSync_ = 0; // number of the next bundle
    int32_t logicSync_ = 0;  // number of the last frame that was read
    struct AppMsg {
        std::string xaddr;
        Value data;
    };
    std::vector<AppMsg> appMsgQueue_;

    Ref<View3D> view_;
    Rect scissor_{0, 0, 800, 600};
    Ref<ToolConfig> userToolData_;
    bool firstRender_ = true, needPresent_ = false;
    int32_t covered_ = 0; // the loading screen closes after at most so many more incomplete pictures
    int32_t assetPasses_ = 10, loadPasses_ = 10, stalledLoads_ = 0;
    bool askedServerTime_ = false;
    int64_t timeAnswered_ = 0; // runtime ms

    FramePacer pacer_;
    FrameStatistics statistics_;
    BroadcastWatchdog watchdog_;
};

} // namespace qm
