/*
 * Sets up a monster with the mummy animations: common state and sounds first, then the pooled
 * model.
 */
#include "battle/logic/model/character/monster/QMBattleMonsterMummyCharacter.h"

#include "config/MonsterConfig.h"
#include "mvc/vo/challenge/MonsterVO.h"

namespace qm {

void QMBattleMonsterMummyCharacter::init(const Ref<MonsterVO>& vo) {
    QMBattleMonsterCharacter::init(vo);
    initModel(vo->modelName, MonsterConfig::ANIMATION_MUMMY);
}

} // namespace qm
