/*
 * Lists clans and turns a click on a row's button into an `APPLY_JOIN_TEAM` event with the clan's
 * id. The list's data hold the state of each application in `sts`, and the rows are redrawn from
 * it. A change of the player's status or of `sts` therefore needs a refresh to become visible.
 */
#include "mvc/ui/team/older/TeamListView.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/team/older/TeamItem.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamListView)

void TeamListView::built() {
    TeamListBase::built();
    txtRankT->setText(lang("rank"));
    txtNameT->setText(lang("teamName"));
    txtLeadertT->setText(lang("teamLeader"));
    txtMemberT->setText(lang("teamMember"));
    txtTrendT->setText(lang("operation"));
    makeRows(RenderClass::of<TeamItem>(), bind(this, &TeamListView::onRow));
}

void TeamListView::setTeamPlayer(const Ref<TpIfR>& player) {
    TeamListBase::setTeamPlayer(player);
    // The last column has two uses, and its heading must follow what `TeamItem::show` puts there:
    // the trend with a clan, the button without.
    txtTrendT->setText(lang(hasTeam() ? "top_c" : "operation"));
    list->refresh();
}

void TeamListView::onRow(const Ref<TeamItem>& row, int index) {
    row->show(clan(index), place(index), isOwn(clan(index)), hasTeam());
    // Set on every fill together with the clan's data, so that the button carries the id of the
    // clan that the row shows now.
    row->btnOperation->clickHandler = {bind(this, &TeamListView::apply), clan(index).id};
}

void TeamListView::apply(int32_t teamId) {
    if (_full) {
        showAlert("teamJoinError0");
        return;
    }
    const auto event = make<TeamEvents>(TeamEvents::APPLY_JOIN_TEAM);
    event->id = teamId;
    dispatchEvent(event);
}

// Marks the clan as applied for, which makes `TeamItem::show` label its button "applying" and
// disable it. An id that isn't in the list changes nothing.
void TeamListView::applySuccess(int32_t teamId) {
    for (int index = 0; index < list->length(); ++index)
        if (clan(index).id == teamId) clan(index).sts = 1;
    list->refresh();
}

} // namespace qm
