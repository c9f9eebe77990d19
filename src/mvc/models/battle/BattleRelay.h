#pragma once
#include "platform/core/Value.h"

namespace qm {

/// Hands a message of a battle's server on to the logic worker, which talks to no server itself. Returns false if the
/// message isn't meant for the logic worker.
bool relayToLogic(const Value& message);

} // namespace qm
