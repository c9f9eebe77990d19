#pragma once
#include "battle/protocol/LogicCtrlCmd.h"

namespace qm {

/// One message to the logic worker. Without a time step it only carries out the commands.
struct LogicCmdBundle : Object {
    List<Ref<LogicCtrlCmd>> ctrlCmds;
    double deltaTime = 0; // in units of 50 ms
    int32_t sync = 0;
};

} // namespace qm
