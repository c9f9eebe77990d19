#pragma once
#include "battle/logic/mode/QMBattleEvilMode.h"

namespace qm {

/// Humans against the infected, who choose their roles.
class QMBattleBianyiMode : public QMBattleEvilMode {};

} // namespace qm
