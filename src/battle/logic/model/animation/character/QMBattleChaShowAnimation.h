#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// Animates the upper or lower half of a character in the lobby's previews.
class QMBattleChaShowAnimation : public QMBattleAnimation {
public:
    static constexpr const char* DAIJI = "daiji";
};

} // namespace qm
