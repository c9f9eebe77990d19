/*
 * Labels the older popup of applicants and has the base class build its rows from `TeamJoinItem`.
 * The popup doesn't close itself: its buttons send a notification that asks for its disposal.
 */
#include "mvc/ui/team/older/TeamJoinManageView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/older/TeamJoinItem.h"
#include "mvc/ui/team/older/TeamView.h"
#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(TeamJoinManageView)

TeamJoinManageView::TeamJoinManageView(const Ref<TeamView>& screen, const List<Ref<PIf>>& players)
    : TeamApplyPopupBase("ui.TeamJoinManageView", players), _screen(screen) {}

void TeamJoinManageView::built() {
    TeamApplyPopupBase::built();
    btnTitle->setLabel(lang("teamApply"));
    txtLevelT->setText(lang("levelTitle"));
    txtNameT->setText(lang("nick_ame"));
    txtOperT->setText(lang("operation"));
    btnCancel->setLabel(lang("cancel0"));
    // Both buttons share one handler, so closing and cancelling can't come to differ.
    btnClose->clickHandler = btnCancel->clickHandler =
        guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_APPLY_VIEW); });
    makeRows(RenderClass::of<TeamJoinItem>());
}

// Gives null once the clan screen is gone, because the popup holds it only weakly.
Ref<BaseObject> TeamJoinManageView::screen() const { return _screen.lock(); }

} // namespace qm
