#pragma once
#include "platform/core/Ref.h"

namespace qm {

/// The base of all controllers of a battle.
class QMBattleController : public Object {};

} // namespace qm
