#pragma once

namespace qm {

/// Ties the render side of a battle to its logic worker. The bodies are in `battle/render/`.
class QMThreadProxy {
public:
    static void terminateLogicThread(); // does nothing when there is none
};

} // namespace qm
