#pragma once
#include "battle/logic/mode/QMBattleMode.h"

namespace qm {

/// The training course.
class QMBattleTrainMode : public QMBattleMode {};

} // namespace qm
