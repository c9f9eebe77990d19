/*
 * Shows the clan's members and, to the leader and his deputy, a button that opens the applicants.
 * Two inputs meet in the rows: the members and the player's own status, which decides whom he may
 * manage. They are set separately, so a row can be drawn before the status is known, and a new
 * status redraws the rows.
 */
#include "mvc/ui/team/older/TeamPlayerView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/older/TeamPlayerItem.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamPlayerView)

void TeamPlayerView::built() {
    TeamPlayerListBase::built();
    const std::pair<Ref<TextField>, const char*> heads[] = {
        {txtLevelT, "levelTitle"},   {txtNameT, "nick_ame"},       {txtPostT, "post"},
        {txtOnlineT, "onlineTitle"}, {txtOperationT, "operation"},
    };
    for (const auto& [head, key] : heads) head->setText(lang(key));
    btnApplyManage->setLabel(lang("teamManageApply"));
    btnApplyManage->clickHandler = guarded(this, [] { sendNotification(Names::SHOW_TEAM_APPLY_VIEW); });
    // Hidden until `setTeamPlayer` knows the player's post.
    btnApplyManage->setVisible(false);
    list->renderHandler = bind(this, &TeamPlayerView::onRow);
    list->setRenderClass(RenderClass::of<TeamPlayerItem>());
    show(List<Ref<MIf>>::of());
}

void TeamPlayerView::setTeamPlayer(const Ref<TpIfR>& player) {
    TeamPlayerListBase::setTeamPlayer(player);
    // Reads the post directly, so `player` must not be null here.
    btnApplyManage->setVisible(player->lv >= MIf::VICE_COMMANDER);
    list->refresh();
}

void TeamPlayerView::onRow(const Ref<TeamPlayerItem>& row, int index) {
    const Ref<MIf> member = _shown.at(index);
    row->setUserData(member);
    // Strictly greater, so nobody can manage himself or a member of equal post: a deputy manages
    // ordinary members, but no other deputy. Without a status the row offers nothing.
    row->setHasMemberRight(_player && _player->lv > member->lv);
}

} // namespace qm
