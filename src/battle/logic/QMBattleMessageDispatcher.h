#pragma once
#include "platform/core/Value.h"

#include <vector>

namespace qm {

/// Leads the battle server's messages to whom they concern. No message has a receiver yet.
class QMBattleMessageDispatcher : public Object {
public:
    virtual void dispatch(const Value& /*message*/) {} // at once, or into the queue
    virtual void handleBattleMsgQueue() {}

    std::vector<Value> battleMsgQueue;
};

} // namespace qm
