#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Pistols and knives.
class QMBattlePistolMode : public QMBattleAdversarialMode {};

} // namespace qm
