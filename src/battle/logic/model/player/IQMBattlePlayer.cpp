/*
 * Answers remote calls about a participant from its current character; rpcAbility and rpcWeapon
 * dereference that character, so hasCharacter must be true before either is called.
 */
#include "battle/logic/model/player/IQMBattlePlayer.h"

#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"

namespace qm {

bool IQMBattlePlayer::hasCharacter() const { return bool(character()); }

Ref<IRPCAbility> IQMBattlePlayer::rpcAbility(int32_t id) const { return character()->getAbilityByID(id); }

Ref<IRPCWeapon> IQMBattlePlayer::rpcWeapon() const { return character()->currentWeapon; }

} // namespace qm
