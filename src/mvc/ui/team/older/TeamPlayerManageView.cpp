/*
 * Offers four operations on one member as radio buttons and sends the chosen one as a
 * `MEMBER_MANAGE` event. The table `choices` ties each button to its label, its tip and its
 * operation number. `built()` fills the buttons from it, `setUserData()` disables those that the
 * posts rule out, and `onOk()` reads the number back by the selected index. The event goes out
 * through the clan screen, not through this popup.
 */
#include "mvc/ui/team/older/TeamPlayerManageView.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/older/TeamPlayerItem.h"
#include "mvc/ui/team/older/TeamView.h"
#include "mvc/ui/tip/TextTips.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamPlayerManageView)

namespace {
struct Choice {
    const char *label, *tip;
    int32_t oper; // as numbered by these older views only
};
// Positions in `choices` and in `teamRadio`, not operation numbers: `LEADER` is 1, but its `oper`
// is 0.
enum { VICE_LEADER, LEADER, MEMBER };
// The order must match the buttons of `teamRadio`. Its third button, index 2, reads "teamMember1"
// and sends 2; the first, index 0, sends 1.
constexpr Choice choices[] = {
    {"teamViceLeader", "teamViceLeaderTip", 1},
    {"teamChangeLeader", "teamLeaderTip", 0},
    {"teamMember1", "teamMemberTip", 2},
    {"fire", "fireTip", 3},
};
} // namespace

void TeamPlayerManageView::built() {
    BaseObject::built();
    txtName->setText(_member->n + "   " + TeamPlayerItem::nameOf(_member->lv));
    for (size_t i = 0; i < std::size(choices); ++i) {
        const Ref<ILabelBtn> button = teamRadio->btnArr().at(i);
        button->setLabel(lang(choices[i].label));
        button->setTip(Ref<IToolTip>(&MailToolTip::instance()), lang(choices[i].tip));
    }
    // `onOk` uses the selected index without a check, so the button has to stay disabled until a
    // choice exists.
    teamRadio->selectedHandler = guarded(this, [this] { btnOk->setDisable(false); });
    btnOk->setLabel(lang("confirm"));
    btnOk->clickHandler = bind(this, &TeamPlayerManageView::onOk);
    btnOk->setDisable(true); // until something is chosen
    btnCancel->setLabel(lang("cancel0"));
    btnCancel->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_MANAGE_VIEW); });
}

/// Disables the choices that the player's or the member's post doesn't allow. Never enables them again.
void TeamPlayerManageView::setUserData(const Value& status) {
    BaseObject::setUserData(status);
    const auto own = status.as<TpIfR>();
    if (!own) return;
    // For a deputy who opens an ordinary member, this rules out `LEADER` and the last check rules
    // out `MEMBER`, which leaves the promotion to deputy and the dismissal.
    if (own->lv != MIf::COMMANDER) teamRadio->disable(LEADER);
    if (_member->lv >= MIf::VICE_COMMANDER) teamRadio->disable(VICE_LEADER);
    if (_member->lv <= MIf::GENERAL) teamRadio->disable(MEMBER);
}

void TeamPlayerManageView::onOk() {
    // The screen may be gone while the popup is still open; then the click does nothing.
    const Ref<TeamView> screen = _screen.lock();
    if (!screen) return;
    const auto event = make<TeamEvents>(TeamEvents::MEMBER_MANAGE);
    event->userId = _member->uid->aid;
    event->name = _member->n;
    event->oper = choices[teamRadio->index()].oper;
    screen->dispatchEvent(event);
}

} // namespace qm
