#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Grenades and knives; what is thrown never runs out.
class QMBattleGrenadeMode : public QMBattleAdversarialMode {};

} // namespace qm
