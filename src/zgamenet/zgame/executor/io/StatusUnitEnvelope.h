#pragma once
#include "platform/core/ByteArray.h"

#include <vector>

namespace qm {

class RPC;
class StatusUnit;

/// An item of a relay's batch, as a peer posted it: a status unit or a remote call.
struct StatusUnitEnvelope {
    Ref<StatusUnit> su;
    int32_t bid = 0; // whose unit it is
    Ref<RPC> rpc;

    /// What follows the protocol byte. Items have no length: a batch that breaks off, or holds what this client doesn't
    /// know, ends there.
    static std::vector<StatusUnitEnvelope> readBatch(ByteArray& batch);
};

} // namespace qm
