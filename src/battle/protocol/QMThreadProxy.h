#pragma once
#include "platform/core/Ref.h"

namespace qm {

class QMRenderThread;

/// Ties the render side of a battle to its logic worker. The bodies are in `battle/render/`.
class QMThreadProxy {
public:
    static QMThreadProxy& instance();

    void startRenderThread(); // in the primordial worker, once
    void startLogicThread();  // in each logic worker
    void sendLogicStarted();
    static void terminateLogicThread(); // does nothing when there is none

    const Ref<QMRenderThread>& renderThread() const { return renderThread_; } // empty in a logic worker

private:
    Ref<QMRenderThread> renderThread_;
};

} // namespace qm
