/*
 * Takes the main input action from the table row and lets only that action, or an empty one,
 * change isTurnOn.
 */
#include "battle/logic/model/ability/QMBattleAbility.h"

#include "mvc/vo/ability/AbilityVO.h"

namespace qm {

QMBattleAbility::QMBattleAbility() = default;
QMBattleAbility::~QMBattleAbility() = default;

void QMBattleAbility::init() { mainAction = vo->mainAction; }

void QMBattleAbility::turn(bool on, const std::string& action) {
    _action = action;
    if (isMainAction(action)) isTurnOn = on;
}

} // namespace qm
