#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Sniper rifles and knives.
class QMBattleSniperMode : public QMBattleAdversarialMode {};

} // namespace qm
