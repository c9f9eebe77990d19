/*
 * Sets up a monster with the skeleton animations: first the common state and sounds, then the
 * pooled model.
 */
#include "battle/logic/model/character/monster/QMBattleMonsterSkeletonCharacter.h"

#include "config/MonsterConfig.h"
#include "mvc/vo/challenge/MonsterVO.h"

namespace qm {

void QMBattleMonsterSkeletonCharacter::init(const Ref<MonsterVO>& vo) {
    QMBattleMonsterCharacter::init(vo);
    initModel(vo->modelName, MonsterConfig::ANIMATION_SKELETON);
}

} // namespace qm
