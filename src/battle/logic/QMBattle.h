#pragma once
#include "battle/protocol/CurrentBattle.h"
#include "platform/core/ByteArray.h"
#include "platform/core/Numbers.h"

#include <string>

namespace qm {

struct BattleBeginState;
class QMBattleMessageDispatcher;
class ToolConfig;

/// A battle as the logic thread sees it. Each kind of battle fills in what it does; here it only writes its frames.
class QMBattle : public Object {
public:
    // --- kinds of battle; from 0 on the modes of a room
    static constexpr int32_t BATTLE_CHALLENGE = -4, BATTLE_ROBOT = -3, BATTLE_TRAIN = -2, BATTLE_UNKNOWN = -1;
    static constexpr int32_t BATTLE_ADVERSARIAL = 0, BATTLE_MELEE = 1, BATTLE_BOMB = 2, BATTLE_SNIPER = 3,
                             BATTLE_GRENADE = 4, BATTLE_GEREN = 5, BATTLE_SURVIVAL = 6, BATTLE_PISTOL = 7,
                             BATTLE_EVIL = 8, BATTLE_GRJJ = 9, BATTLE_GRSQ = 10, BATTLE_DOUBLE = 11,
                             BATTLE_DOUBLE_SQ = 12, BATTLE_DOUBLE_DAO = 13, BATTLE_BIANYI = 14;
    // The rooms' categories of the same numbers.
    static constexpr int32_t BATTLE_DUIKZD = 9, BATTLE_GERENZD = 10, BATTLE_BAOPOZD = 11, BATTLE_PVEZD = 12,
                             BATTLE_PVESC = 13, BATTLE_PVESH = 14, BATTLE_PKZD = 15;
    static int32_t battleType() { return CurrentBattle::s().battleType; }

    struct Statics {
        std::string EnterFrameStackInfo = "outside";            // the work in progress, for reports of errors
        bool LEFT_MOUSE_DOWN = false, RIGHT_MOUSE_DOWN = false; // primary and secondary attack are held
    };
    static Statics& s();

    // --- time comes in units of 50 ms
    static int32_t deltaMilisecond(double delta) { return toInt32(delta * 50); }
    static double deltaMilisecondFloat(double delta) { return delta * 50; }

    QMBattle();
    ~QMBattle() override;

    // --- a step of the logic thread
    virtual void onEnterFrame(double /*deltaTime*/) {}
    /// Behind the head of a frame: the picture, unless it is the last one, and the three sections.
    virtual void encodeRenderData(ByteArray& ba, bool needRender);

    // --- input
    virtual void handleMouseMove(int32_t /*dx*/, int32_t /*dy*/) {}
    virtual void handleInput(const std::string& /*keyCode*/, bool /*pushDown*/) {}

    // --- from other players; they throw on what they can't read
    virtual void handleStatusUnit(ByteArray& /*unit*/) {}          // behind its kind
    virtual void handleRemoteCall(ByteArray& /*call*/) {}          // the same
    virtual void handleMonsterStatusArray(ByteArray& /*array*/) {} // behind the relay's byte

    // --- commands
    virtual void handleBattleBeginState(const Ref<BattleBeginState>& /*state*/) {}
    virtual void quit() {}
    virtual void onResize(int32_t /*viewLevel*/, double /*width*/, double /*height*/) {}
    virtual void setQuality(int32_t /*quality*/) {}
    virtual void setBrightness(int32_t /*brightness*/) {}
    virtual void refreshAllResource() {} // after a change of either

    bool isRunning = false; // from the set-up of its controllers to its end
    bool ending = false;    // the last frame is due
    bool isFullScreenInteractive = false;
    Ref<ToolConfig> userConfig;
    Ref<QMBattleMessageDispatcher> messageDispatcher;

protected:
    virtual void encodeDrawData(ByteArray& /*ba*/) {} // of the current camera
};

} // namespace qm
