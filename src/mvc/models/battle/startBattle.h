#pragma once
#include "platform/core/Ref.h"

namespace qm {

class ChallengeLevel;
class LadderBattleVO;

/// Closes the lobby and starts the battle that the room model's `room` and `players` describe: the last step of every
/// way into a battle.
void startBattle(const Ref<ChallengeLevel>& challenge = {}, const Ref<LadderBattleVO>& ladder = {});

} // namespace qm
