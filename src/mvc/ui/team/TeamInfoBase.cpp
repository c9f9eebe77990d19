/*
 * Shows the own clan's details and opens the popups for its announcement and its places. The
 * buttons depend on both the player's post and the clan's data, which arrive separately, so
 * setUserData and setPost each end in the same check.
 */
#include "mvc/ui/team/TeamInfoBase.h"

#include "config/LanManager.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamInfoBase)

void TeamInfoBase::built() {
    BaseObject::built();
    txtMemberT->setText(lang("teamMember"));
    txtScaleT->setText(lang("teamScale"));
    btnExtend->setLabel(lang("teamExpand"));
    btnAnnounce->setLabel(lang("edit"));
    btnExtend->clickHandler = guarded(this, [] { sendNotification(Names::SHOW_TEAM_EXTEND_VIEW); });
    btnAnnounce->clickHandler =
        guarded(this, [this] { sendNotification(Names::SHOW_TEAM_ANN_VIEW, _detail ? _detail->amt : ""); });
    setPost(0);
}

void TeamInfoBase::setUserData(const Value& detail) {
    BaseObject::setUserData(detail);
    const auto clan = detail.as<TIfR>();
    if (!clan || clan->tid <= 0) return;
    _detail = clan;
    txtTitle->setText(clan->na);
    txtMember->setText(toText(clan->oln) + "/" + toText(clan->mnum));
    txtScale->setText(toText(clan->vol));
    // The default text goes into the shared record itself, so the popup for editing opens with the
    // same text that shows here.
    if (clan->amt.empty()) clan->amt = lang("teamWelcome");
    txtAnnounce->setText(clan->amt);
    setPost(_post);
}

void TeamInfoBase::setPost(int32_t post) {
    _post = post;
    btnAnnounce->setVisible(allows(post, TeamDutyConfig::RIGHT_ANNOUNCE));
    // Without details the present volume is unknown, and at the maximum there is nothing left to
    // buy.
    btnExtend->setVisible(allows(post, TeamDutyConfig::RIGHT_EXTEND) && _detail &&
                          _detail->vol < TeamConfig::maxVolume());
}

} // namespace qm
