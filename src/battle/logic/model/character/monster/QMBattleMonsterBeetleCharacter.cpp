/*
 * Sets up a monster with the beetle animations: first the common state and sounds, then the pooled
 * model.
 */
#include "battle/logic/model/character/monster/QMBattleMonsterBeetleCharacter.h"

#include "config/MonsterConfig.h"
#include "mvc/vo/challenge/MonsterVO.h"

namespace qm {

void QMBattleMonsterBeetleCharacter::init(const Ref<MonsterVO>& vo) {
    QMBattleMonsterCharacter::init(vo);
    initModel(vo->modelName, MonsterConfig::ANIMATION_BEETLE);
}

} // namespace qm
