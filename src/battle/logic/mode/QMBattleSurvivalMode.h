#pragma once
#include "battle/logic/mode/QMBattleMode.h"

namespace qm {

/// Together against waves of monsters.
class QMBattleSurvivalMode : public QMBattleMode {};

} // namespace qm
