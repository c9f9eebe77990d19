#pragma once
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

namespace qm {

/// The logic worker's side of the calls between the clients of a battle.
class NetView {
public:
    static NetView& instance();
    NetView();

    void call(const Ref<RPC>& rpc); // sends the call at the end of this step
    void handle(ByteArray& ba);     // executes a received call; `ba` is positioned behind the message's kind
};

} // namespace qm
