/*
 * Compares the player's guide step with 4: step 3 still counts as the new player's battle, step 4
 * does not.
 */
#include "constants/BattleConstants.h"

#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

StartAIContants::Statics& StartAIContants::s() { return perWorker<Statics>(); }
bool StartAIContants::isStartedAI() { return QMGameEngine::s().chaPlayer->hallGuide < IS_START_AI; }

} // namespace qm
