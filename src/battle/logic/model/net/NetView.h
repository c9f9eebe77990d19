#pragma once
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

namespace qm {

/// The logic worker's end of the calls that a battle's clients make on each other.
class NetView {
public:
    static NetView& instance();
    NetView();

    void call(const Ref<RPC>& rpc); // leaves with this step's frame
    void handle(ByteArray& ba);     // a received one, behind its kind
};

} // namespace qm
