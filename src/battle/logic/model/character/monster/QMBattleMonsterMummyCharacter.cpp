#include "battle/logic/model/character/monster/QMBattleMonsterMummyCharacter.h"

#include "config/MonsterConfig.h"

namespace qm {

void QMBattleMonsterMummyCharacter::init(const Ref<MonsterVO>& vo) {
    QMBattleMonsterCharacter::init(vo);
    initModel(MonsterConfig::MODEL_MUMMY, MonsterConfig::ANIMATION_MUMMY);
}

} // namespace qm
