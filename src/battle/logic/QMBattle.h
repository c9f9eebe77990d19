#pragma once
#include "battle/protocol/CurrentBattle.h"
#include "platform/core/ByteArray.h"
#include "platform/core/Numbers.h"
#include "platform/data/HashMap.h"

#include <string>

namespace qm {

struct BattleBeginState;
struct BattleOver;
class PlayerBattleVO;
class QMAssetsManager;
class QMBattleBoxController;
class QMBattleCameraController;
class QMBattleEffectController;
class QMBattleEvilBoxController;
class QMBattleGameBoxController;
class QMBattleCharacter;
class QMBattleLocalNpcController;
class QMBattleLocalPlayer;
class QMBattleMessageDispatcher;
class QMBattleModeController;
class QMBattleMonsterController;
class QMBattlePaintController;
class QMBattlePersonalBoxController;
class QMBattlePlayerController;
class QMBattlePveBoxController;
class QMBattleScene;
class QMBattleSoundController;
class QMBattleWeaponController;
class QMWorld;
class RoomVO;
class ToolConfig;

/// One battle of the logic worker: it owns the world, the scene and all controllers, turns input into actions, runs the
/// steps in a fixed order and writes for each step what the render side needs. The kinds of battle extend it.
class QMBattle : public Object {
public:
    // --- Kinds of battle; from 0 on the modes of a room ----------------------------------------------------------
    static constexpr int32_t BATTLE_CHALLENGE = -4, BATTLE_ROBOT = -3, BATTLE_TRAIN = -2, BATTLE_UNKNOWN = -1;
    static constexpr int32_t BATTLE_ADVERSARIAL = 0, BATTLE_MELEE = 1, BATTLE_BOMB = 2, BATTLE_SNIPER = 3,
                             BATTLE_GRENADE = 4, BATTLE_GEREN = 5, BATTLE_SURVIVAL = 6, BATTLE_PISTOL = 7,
                             BATTLE_EVIL = 8, BATTLE_GRJJ = 9, BATTLE_GRSQ = 10, BATTLE_DOUBLE = 11,
                             BATTLE_DOUBLE_SQ = 12, BATTLE_DOUBLE_DAO = 13, BATTLE_BIANYI = 14;
    // Categories of rooms, numbered separately from the kinds of battle above
    static constexpr int32_t BATTLE_DUIKZD = 9, BATTLE_GERENZD = 10, BATTLE_BAOPOZD = 11, BATTLE_PVEZD = 12,
                             BATTLE_PVESC = 13, BATTLE_PVESH = 14, BATTLE_PKZD = 15;
    static int32_t battleType() { return CurrentBattle::s().battleType; }
    static bool hasServer() { return battleType() >= BATTLE_UNKNOWN; }
    static void setBattleType(int32_t type) { CurrentBattle::s().battleType = type; }

    struct Statics {
        Ref<QMBattle> _instance;
        std::string EnterFrameStackInfo = "outside";            // the work in progress, for reports of errors
        bool LEFT_MOUSE_DOWN = false, RIGHT_MOUSE_DOWN = false; // primary and secondary attack are held
    };
    static Statics& s();
    static constexpr double MouseMoveScaleConst = 750; // the mouse speeds in the settings are divided by this

    // --- The current battle; `getInstance` makes an ordinary one if there is none --------------------------------
    static const Ref<QMBattle>& getInstance();
    static Ref<QMBattle> creatNewInstance();

    // --- Time comes in units of 50 ms ----------------------------------------------------------------------------
    static int32_t deltaMilisecond(double delta) { return toInt32(delta * 50); }
    static double deltaMilisecondFloat(double delta) { return delta * 50; }

    QMBattle();
    ~QMBattle() override;

    // --- Its course ----------------------------------------------------------------------------------------------
    virtual void init(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                      const Ref<ToolConfig>& userToolData);
    virtual void handleBattleBeginState(const Ref<BattleBeginState>& data);
    virtual void handleBattleOver(const Ref<BattleOver>& data);
    virtual void changeSideNextReborn();
    virtual void changeSideImmediately();
    virtual void quit();

    // --- A step of the logic thread ------------------------------------------------------------------------------
    virtual void onEnterFrame(double deltaTime);
    /// Writes the data frame for the render side, without its header: the draw data if `needRender`, then the records
    /// that the step has collected.
    virtual void encodeRenderData(ByteArray& ba, bool needRender);

    // --- Input ---------------------------------------------------------------------------------------------------
    virtual void handleMouseMove(int32_t dx, int32_t dy);
    bool isTurnedByMouse = false; // whether the mouse made the last turn of the view
    virtual void handleInput(const std::string& keyCode, bool pushDown);

    // --- From other players and the server; reading starts after the type byte -----------------------------------
    virtual void handleStatusUnit(ByteArray& unit);          // throws if the bytes can't be read
    virtual void handleRemoteCall(ByteArray& call);          // throws if the bytes can't be read
    virtual void handleMonsterStatusArray(ByteArray& array); // skips a monster whose bytes are incomplete

    // --- Settings ------------------------------------------------------------------------------------------------
    virtual void onResize(int32_t viewLevel, double width, double height);
    virtual void setQuality(int32_t quality);
    virtual void setBrightness(int32_t brightness);
    virtual void refreshAllResource(); // after a change of quality or brightness

    // --- What kind it is -----------------------------------------------------------------------------------------
    virtual bool isRebornImmediately() const; // false: the dead wait for the next round
    int32_t getModeIndex() const;             // the mode's id, -1 without one
    virtual bool isLadder() const { return false; }

    bool isRunning = false; // from the set-up of its controllers to its end
    bool ending = false;    // over, but the last frame is still to be sent
    bool needChangeSide = false;
    bool isFullScreenInteractive = false; // the render side accepts the player's input
    double beginTime = 0;                 // start by the server's clock, in ms: battle time counts from here
    std::string mapName;
    Ref<RoomVO> room;
    Ref<ToolConfig> userConfig;

    Ref<QMWorld> world;
    Ref<QMBattleScene> scene;
    Ref<QMAssetsManager> assetsManager;
    Ref<QMBattleMessageDispatcher> messageDispatcher;
    Ref<QMBattleCameraController> cameraController;
    Ref<QMBattleSoundController> soundController;
    Ref<QMBattlePlayerController> playerController;
    Ref<QMBattleModeController> modeController;
    Ref<QMBattleWeaponController> weaponController;
    Ref<QMBattleEffectController> effectController;
    Ref<QMBattleMonsterController> monsterController;
    Ref<QMBattleLocalNpcController> localNpcController;
    Ref<QMBattlePveBoxController> pveBoxController;
    Ref<QMBattleBoxController> boxController;
    Ref<QMBattleGameBoxController> gameboxController;
    Ref<QMBattlePaintController> paintController;
    Ref<QMBattleEvilBoxController> evilBoxController;         // always null: the server sends no boxes of this kind
    Ref<QMBattlePersonalBoxController> personalBoxController; // null unless everybody fights alone

protected:
    /// The current battle, or a new one if there is none. Each kind's own `getInstance` calls this.
    template <class Kind>
    static Ref<Kind> instanceOf() {
        return s()._instance ? castTo<Kind>(s()._instance) : newInstance<Kind>();
    }
    template <class Kind, class... A>
    static Ref<Kind> newInstance(A&&... args) {
        Ref<Kind> made = make<Kind>(std::forward<A>(args)...);
        s()._instance = made;
        made->makeParts(); // after `_instance` is set: the parts may already use it
        return made;
    }

    void makeParts();
    void initController(const Ref<BattleBeginState>& data);
    /// Makes the message that begins a battle, for battles played alone: for these the server sends none.
    static Ref<BattleBeginState> beginAlone();
    static void sendReady();                    // tells the render side that the battle is set up and can be shown
    virtual void encodeDrawData(ByteArray& ba); // writes what the current camera sees

    int32_t _status = 0; // 1 once the battle is loaded, 2 once its controllers exist

private:
    void endBeforeBegin();
    static bool isPersonal();
    void sendResolution() const;

    void step(double deltaTime);
    void updateSpecial(double deltaTime);

    bool handleBombInput(const std::string& keyCode, bool pushDown);
    void handleActions(QMBattleLocalPlayer& player, const std::string& keyCode, bool pushDown);
    bool handlePress(QMBattleLocalPlayer& player, const std::string& keyCode);
    bool handleWeaponKey(QMBattleCharacter& character, const std::string& keyCode);
    int32_t slotOf(const QMBattleCharacter& character, const std::string& keyCode);

    int32_t _viewLevel = 1;
    bool _switchLastWeaponKeyDown = false;
};

} // namespace qm
