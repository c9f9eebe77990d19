/*
 * Hands the row's two buttons to the base class, which takes the answer from them.
 */
#include "mvc/ui/team/older/TeamJoinItem.h"

namespace qm {

RECORD_TABLE(TeamJoinItem)

void TeamJoinItem::built() {
    TeamApplyItemBase::built();
    bg->setInteractiveEnable(false);
    answerBy(btnAgree, btnRefuse);
}

} // namespace qm
