#pragma once
#include "platform/core/Value.h"

namespace qm {

/// Hands a message of a battle's server on to the logic worker, which talks to no server itself. False for a message that
/// is not for it.
bool relayToLogic(const Value& message);

} // namespace qm
