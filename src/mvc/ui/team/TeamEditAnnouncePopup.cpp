/*
 * Shows the announcement it was given in an editable field and sends the edited text to the clan
 * screen as an EDIT_ANNOUNCE event. The popup doesn't close itself after sending: TeamMediator
 * disposes of it once the server has accepted the text, so after a refusal the player's text is
 * still there.
 */
#include "mvc/ui/team/TeamEditAnnouncePopup.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/cleanInput.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(TeamEditAnnouncePopup)

static void close() { sendNotification(Names::DISPOSE_TEAM_ANN_VIEW); }

void TeamEditAnnouncePopup::built() {
    BaseObject::built();
    btnTitle->setLabel(lang("teamAnnounce"));
    btnTitle->setInteractiveEnable(false);
    constexpr int longest = 70;
    takeCleanText(txtInfo, longest);
    txtInfo->setText(_announcement);
    btnOk->setLabel(lang("edit"));
    btnOk->clickHandler = bind(this, &TeamEditAnnouncePopup::onOk);
    btnCancel->setLabel(lang("cancel0"));
    btnCancel->clickHandler = guarded(this, [] { close(); });
}

void TeamEditAnnouncePopup::onOk() {
    // An unchanged text needs no request, so this closes just as the cancel button does.
    if (txtInfo->text() == _announcement) return close();
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    if (!screen) return;
    const auto event = make<TeamEvents>(TeamEvents::EDIT_ANNOUNCE);
    event->name = txtInfo->text();
    screen->dispatchEvent(event);
}

} // namespace qm
