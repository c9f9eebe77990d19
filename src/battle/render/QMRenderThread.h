#pragma once
#include "loading/RenderSide.h"

#include <string>
#include <vector>

class Channel;

namespace qm {

struct LogicCmdBundle;
class QMBattleUIManager;
struct LogicCtrlCmd;

/// The primordial worker's side of a battle. Made at the start, serves every battle in turn.
class QMRenderThread : public IRenderThread {
public:
    QMRenderThread();
    void initThread();
    Ref<QMBattleUIManager> uiManager; // of what lies over the battle

    // --- the link to the logic worker; without one what is sent is dropped
    Ref<Channel> renderToLogicChannel, logicToRenderChannel, renderDataChannel;
    void handleLoadLogicThread();       // the worker is about to start
    void handleLogicThreadTerminated(); // it was ended
    void handleRenderCmd();             // takes all that wait
    bool isLogicRunning = false;        // from its first word to its end

    // --- what the logic worker is told of the client
    void sendRenderModeToLogic(int32_t renderMode, int32_t isConstrained);
    void sendServerTimeToLogic(int32_t lrtlTime, double serverTime, int32_t rttToServer);
    void sendPlatformToLogic(int32_t platform, const std::string& innerSID);

    /// The HUD's width follows the stage; so does the view of a battle.
    void onResize();
    /// The battle time since the last synchronisation begins anew, and the clock may be asked again.
    void resetAdjustTimeSum();

    /// With the next frame's bundle. There is no battle to take it yet.
    void addOneCtrlCmd(const Ref<LogicCtrlCmd>& cmd);
    void addOneSerMsg(const Ref<ByteArray>& message);       // of the battle's server
    void addOneSU(const Ref<ByteArray>& envelope);          // of another player: a status unit or a remote call
    void addOneMSA(const Ref<ByteArray>& batch);            // the monsters of a survival battle
    void sendCmdToLogic(const Ref<LogicCmdBundle>& bundle); // at once

    // --- developers; nothing happens outside a battle
    void handleDebugInfo(const std::string& info, const std::vector<std::string>& paras);
    void discardedWeapons(int32_t op);

    bool animationResourceReady = false;
    int32_t renderFlag = 0; // above 0 the logic worker is what slows the picture down
};

} // namespace qm
