/*
 * Lists clan mates with rank, level, name and position in the clan, and sends the chosen ones as a
 * single event. `InvitePopupBase` runs the popup; this code supplies the kind of row, the data and
 * the event.
 */
#include "mvc/ui/team/squad/TeamInvitePopup.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/team/TeamMemberIdentityConfig.h"
#include "mvc/events/InviteEvent.h"
#include "mvc/ui/common/uiPicture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

RECORD_TABLE(TeamInviteItem)
RECORD_TABLE(TeamInvitePopup)

// --- A clan mate -------------------------------------------------------------------------------------------------

void TeamInviteItem::built() {
    BaseObject::built();
    iconLevel->fitToBg = iconLevel->keepScale = true;
}

void TeamInviteItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const auto member = data.as<BTmt>();
    if (!member) return;
    // A row can get another member later, so the previous rank picture is removed before the new
    // one is added.
    iconLevel->clear();
    // The picture depends on the rank that the level falls into, not on the level itself.
    iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(member->lv)));
    txtLevel->setText(text("lvl_" + toText(member->lv)));
    txtName->setText(member->nk);
    txtTeam->setText(TeamMemberIdentityConfig::getIdentityName(member->idt));
}

// The mark is shown by the background button's selected state.
void TeamInviteItem::setMarked(bool on) { bg->setSelected(on); }

// --- The popup ---------------------------------------------------------------------------------------------------

void TeamInvitePopup::built() {
    InvitePopupBase::built();
    btnTitle->setLabel(text("team"));
    txtEmpty->setText(lang("teamInviteEmpty"));
    makeRows<TeamInviteItem>();
}

void TeamInvitePopup::setDataProvider(const List<Ref<BTmt>>& members) {
    // The message appears only when there is nobody to invite.
    txtEmpty->setVisible(members.empty());
    showPlayers(members.items(), &BTmt::a);
}

void TeamInvitePopup::invite(const std::vector<Ref<UserID>>& players) {
    const auto event = make<InviteEvent>(InviteEvent::SURE);
    // All players travel in one event, in the order given.
    for (const Ref<UserID>& player : players) event->ids.push(player);
    dispatchEvent(event);
}

} // namespace qm
