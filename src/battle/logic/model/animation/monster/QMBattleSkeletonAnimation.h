/*
 * A monster animation whose table has no clips for the second attack.
 */
#pragma once
#include "battle/logic/model/animation/monster/QMBattleMonsterAnimation.h"

namespace qm {

class QMBattleSkeletonAnimation : public QMBattleMonsterAnimation {
public:
    QMBattleSkeletonAnimation();
};

} // namespace qm
