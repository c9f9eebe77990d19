/*
 * A monster animation whose table has clips for both attacks.
 */
#pragma once
#include "battle/logic/model/animation/monster/QMBattleMonsterAnimation.h"

namespace qm {

class QMBattleMummyAnimation : public QMBattleMonsterAnimation {
public:
    QMBattleMummyAnimation();
};

} // namespace qm
