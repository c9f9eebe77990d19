#pragma once
#include "battle/logic/model/player/executor/BaseExecutor.h"

namespace qm {

/// Keeps the time in the local player's status unit (the record of its position and actions) up to date, and sends the
/// unit to the other players at intervals.
class BaseLocalExecutor : public BaseExecutor {
public:
    static constexpr uint32_t NEVER = 2147483647;

    BaseLocalExecutor();
    void onTick(double deltaTime) override;
    void setSyncFrequence(uint32_t interval) { STATE_SYNC_FREQ = interval; } // milliseconds between two status units

private:
    void broadcast();

    uint32_t STATE_SYNC_FREQ = 200;
    int32_t _lastSendTime = 0;
};

} // namespace qm
