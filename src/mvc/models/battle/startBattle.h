#pragma once
#include "platform/core/Ref.h"

namespace qm {

class ChallengeLevel;
class LadderBattleVO;

/// The lobby gives way to the battle that stands in the room model, by its room and players: the last step of every road
/// into a battle.
void startBattle(const Ref<ChallengeLevel>& challenge = {}, const Ref<LadderBattleVO>& ladder = {});

} // namespace qm
