#pragma once
#include "battle/logic/mode/QMBattleMode.h"

namespace qm {

/// Stages against players of this client.
class QMBattleChallengeMode : public QMBattleMode {};

} // namespace qm
