#pragma once
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

namespace qm {

/// Sends and executes, on the logic worker, the remote calls between the clients of a battle.
class NetView {
public:
    static NetView& instance();
    NetView();

    void call(const Ref<RPC>& rpc); // sends the call at the end of this step
    void handle(ByteArray& ba);     // executes a received call; `ba` must be positioned just after the message type
};

} // namespace qm
