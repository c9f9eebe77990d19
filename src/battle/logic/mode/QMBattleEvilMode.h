#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Humans against the infected.
class QMBattleEvilMode : public QMBattleAdversarialMode {};

} // namespace qm
