#pragma once
#include "platform/core/Ref.h"

namespace qm {

/// What all controllers of a battle are.
class QMBattleController : public Object {};

} // namespace qm
