#pragma once
#include "platform/core/Function.h"
#include "platform/core/Value.h"
#include "platform/loop/Timer.h"

#include <limits>
#include <string>

class Event;
class GpuStage;
class Stage;

namespace qm {

class PlayerVO;
class QMDebugText;
class ZChannelNetConnection;

/// The engine hub: the process-wide state that everyone reads, each worker its own copy. Its start
/// (`startup/QMGameEngine*.cpp`) makes the one instance, `Quillmere`.
class QMGameEngine : public Object {
public:
    enum RenderMode : int32_t {
        RENDER_DIRECTX = 1,
        RENDER_OPENGL = 2,
        RENDER_DIRECTX_CONSTRAINED = 3,
        RENDER_OPENGL_CONSTRAINED = 4,
        RENDER_SOFTWARE = 5
    };

    struct Statics {
        Statics();
        ~Statics();

        // --- Who plays, and where --------------------------------------------------------------------------------
        Ref<PlayerVO> chaPlayer;
        std::string gameState; // "moduleState" in the lobby, "battleState" in a battle, "" before
        int32_t platform = -1;
        std::string innerSID = "0";
        Value PlatformParams; // the edition's login parameters
        std::string PlayerID;
        int32_t isguanwan = 0;
        int32_t fcm = 1; // anti-addiction state: 0, 1 or 2
        bool isOpenAvoidAddiction = true;
        int32_t channeltype = 0, hallid = 0, roomid = 0; // of an invitation
        std::string inviterId;
        int32_t battleServerID = 0;
        int32_t creationCode = 0;                              // the server's check code for a new account's character
        double slt = std::numeric_limits<double>::quiet_NaN(); // the server's login time
        bool firstBattle = false;

        // --- Prompts that show once, or never again --------------------------------------------------------------
        bool showActEver = true, showActRene = false;
        bool showBrowserPromptEver = true, isBrowserShowed = false;
        bool isTrueBrowser = true; // a program of its own needs no better browser

        // --- Picture ---------------------------------------------------------------------------------------------
        double scaling = 0; // of the fitted mobile lobby; 0 until it shows
        Ref<Stage> _stage;
        Ref<GpuStage> gpuStage;
        int32_t renderMode = RENDER_DIRECTX;
        int32_t isConstrained = 0;
        uint32_t FRAMERATE = 30, BATTLE_FRAMERATE = 60, FAKE_BATTLE_FRAMERATE = 60;
        bool isStageActive = true;

        Ref<QMDebugText> debugText;
        std::string configVersion = "2";

        // --- The server's clock, in ms ---------------------------------------------------------------------------
        double serverTime = 0;   // at the last synchronisation; 0: never
        double difBetweenCS = 0; // local wall clock minus serverTime at that moment
        int32_t lastReqTimeLocalTime = 0;
        int32_t heardAt = 0; // runtime ms of the server's last answer, even if it came too late to set the clock
        int32_t rttToServer = -1;
        int32_t timeBias = 0; // between the two workers' timers; 0 in the primordial one
        double lastRtt = 0;
        int32_t timeAccum = 0;      // battle time from the last synchronisation to the last dropped answer
        int32_t adjustTimeSum = -1; // battle time since the server's last answer; -1 outside a battle
        int32_t sendTime = 0;
        bool isSendRtt = false;
        Ref<Timer> clockTimer;

        std::vector<Function<void()>> gpuContextInitSucFuncs, znetInitFuncs;
    };
    static Statics& s();

    // --- Reading the clock ---------------------------------------------------------------------------------------
    static double getServerTime(); // ms since 1970; 0 if never synchronised
    static std::string getDay();   // "7.5" on 5 July
    static std::string getHour();  // "7.5.9" at 9 o'clock
    static int32_t getPing(double rtt);
    static int32_t getChatLimitTime(); // ms between two chat messages of the current player

    // --- Setting it (battle/render, which a battle's time is asked of) -------------------------------------------
    static void initTimer();
    static void disposeTimer();
    static bool reqServerTime();
    static void handleServerTime(const Value& message);
    static void setServerTime(double time);

    // --- Once the GPU context is made again, or the first relay connection is up ---------------------------------
    static void registerGpuContextInitSucHandler(const Function<void()>& f);
    static void removeGpuContextInitSucHandler(const Function<void()>& f);
    static void regZNetInitSucHandler(const Function<void()>& f);

    // --- Page operations: close the account, leave with a text, open the pay page --------------------------------
    static void closeAccount();
    static void quitAndAlert(const std::string& text);
    static void gotoChargeWeb();
    static void openAmber(), openAmberYear(); // the messaging platform's membership

    // --- The back key asks whether to leave; not during a battle (mvc/ui) ----------------------------------------
    static void addSystemExitEvent();
    static void removeSystemExitEvent();
    static void onKeyDownHandler(Event& event);

    static void disposeLeftTip(); // the hint about the left button (mvc/ui)

protected:
    /// Starts this worker's side of the program: without a stage the logic side of a battle.
    explicit QMGameEngine(const Ref<Stage>& stage);

private: // the start, in the order of its events (startup)
    void startLobby(const Ref<Stage>& stage);
    static void countGuides();
    void loadServerConfig(const std::string& url);
    void initContainer();

    void closeAddiction();
    void getAreaHandler(const std::string& answer);

    void initStage(const Ref<Stage>& stage);
    void initGpuContext();
    void initGpuContextWithConstrained();
    void requestConstrained();
    void useContext(const std::string& driver);
    void pluginActivated();
    static void runGpuContextInitSucFuncs();
    static std::string randomStr(int32_t length = 20);

    void startMvcCore();
    void _startMvcCore();
    void receiveInviteInfo();
    void invitePlatformInit();

    void initZNet();
    void onZNetInitSuc(const Ref<ZChannelNetConnection>& connection);
    void onZNetInitFail();
    void handleBannerData(const Value& message);

    std::string _serverConfig;
    bool _serverConfigLoaded = false, _mvcCoreStarted = false; // the lobby starts once both are there
    bool _initOnlyOnce = false;                                // a GPU context has been in use
};

/// One developer line; every part of the program, in both workers, writes through it.
void debugLine(const std::string& line);

} // namespace qm
