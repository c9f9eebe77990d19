/*
 * A monster animation whose constructor supplies a fixed clip table.
 */
#pragma once
#include "battle/logic/model/animation/monster/QMBattleMonsterAnimation.h"

namespace qm {

class QMBattleBeetleAnimation : public QMBattleMonsterAnimation {
public:
    QMBattleBeetleAnimation();
};

} // namespace qm
