/*
 * Hands its two buttons to the base class, which sends the answer.
 */
#include "mvc/ui/team/TeamApplyItem.h"

namespace qm {

RECORD_TABLE(TeamApplyItem)

void TeamApplyItem::built() {
    TeamApplyItemBase::built();
    answerBy(btnAgree, btnRefuse);
}

} // namespace qm
