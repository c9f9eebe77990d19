#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Knives.
class QMBattleMeleeMode : public QMBattleAdversarialMode {};

} // namespace qm
