#include "battle/logic/model/character/monster/QMBattleMonsterBeetleCharacter.h"

#include "config/MonsterConfig.h"

namespace qm {

void QMBattleMonsterBeetleCharacter::init(const Ref<MonsterVO>& vo) {
    QMBattleMonsterCharacter::init(vo);
    initModel(MonsterConfig::MODEL_BEETLE, MonsterConfig::ANIMATION_BEETLE);
}

} // namespace qm
