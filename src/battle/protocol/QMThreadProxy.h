#pragma once
#include "platform/core/PerWorker.h"

class Worker;

namespace qm {

class QMLogicThread;
class QMRenderThread;

/// Ties the render side of a battle to its logic worker. The bodies are in `battle/render/`, those of
/// a logic worker in `battle/logic/`.
class QMThreadProxy {
public:
    static QMThreadProxy& instance() { return perWorker<QMThreadProxy>(); }

    // --- In the primordial worker --------------------------------------------------------------------------------
    void startRenderThread(); // once
    /// A worker for the next battle. One that is still there ends first.
    void loadLogicThread();
    static void terminateLogicThread(); // does nothing when there is none, nor in a logic worker

    // --- In each logic worker ------------------------------------------------------------------------------------
    void startLogicThread();
    void sendLogicStarted();

    const Ref<QMRenderThread>& renderThread() const { return renderThread_; } // empty in a logic worker
    const Ref<QMLogicThread>& logicThread() const { return logicThread_; }    // only there

private:
    Ref<Worker> logicWorker_;
    Ref<QMRenderThread> renderThread_;
    Ref<QMLogicThread> logicThread_;
};

} // namespace qm
