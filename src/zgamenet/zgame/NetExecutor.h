#pragma once
#include <string>

namespace qm {

/// One of the other players of a battle.
struct NetExecutor {
    std::string xid; // peer address
    std::string bid; // broadcast id on the battle's logic relay, as decimal digits
};

} // namespace qm
