#pragma once
#include "platform/core/Value.h"

#include <vector>

namespace qm {

/// Leads the battle server's messages to whom they concern: the session, its controllers, its mode or the HUD.
class QMBattleMessageDispatcher : public Object {
public:
    virtual void dispatch(const Value& data); // handles a message at once, or queues it
    virtual void handleBattleMsgQueue();

    std::vector<Value> battleMsgQueue; // messages of the current bundle

private:
    static void route(const Value& data);
};

} // namespace qm
