#pragma once
#include "platform/core/Value.h"

#include <vector>

namespace qm {

/// Passes each message of the battle server to the part that handles it: the battle, one of its controllers, its mode
/// or the HUD.
class QMBattleMessageDispatcher : public Object {
public:
    virtual void dispatch(const Value& data); // handles a message at once, or queues it
    virtual void handleBattleMsgQueue();

    std::vector<Value> battleMsgQueue; // messages of the current bundle

private:
    static void route(const Value& data);
};

} // namespace qm
