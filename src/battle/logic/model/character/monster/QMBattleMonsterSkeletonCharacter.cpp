#include "battle/logic/model/character/monster/QMBattleMonsterSkeletonCharacter.h"

#include "config/MonsterConfig.h"

namespace qm {

void QMBattleMonsterSkeletonCharacter::init(const Ref<MonsterVO>& vo) {
    QMBattleMonsterCharacter::init(vo);
    initModel(MonsterConfig::MODEL_SKELETON, MonsterConfig::ANIMATION_SKELETON);
}

} // namespace qm
