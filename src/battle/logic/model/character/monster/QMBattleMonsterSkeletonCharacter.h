/*
 * A monster that differs from its base class only in `init`, where it takes its model.
 */
#pragma once
#include "battle/logic/model/character/monster/QMBattleMonsterCharacter.h"

namespace qm {

class QMBattleMonsterSkeletonCharacter : public QMBattleMonsterCharacter {
public:
    using QMBattleMonsterCharacter::QMBattleMonsterCharacter;
    void init(const Ref<MonsterVO>& vo) override;
};

} // namespace qm
