/*
 * Shows the price of a clan, takes a name and sends it to the clan screen. The field starts with a
 * hint as its text, which the first focus clears. onOk() refuses unusable names with an alert and
 * otherwise dispatches the event that carries the name.
 */
#include "mvc/ui/team/TeamCreatePopup.h"

#include "config/LanManager.h"
#include "config/team/TeamConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/team/cleanInput.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(TeamCreatePopup)

void TeamCreatePopup::built() {
    BaseObject::built();
    const int32_t paid = TeamConfig::createGsCost();
    // Only one price is named: with createGsCost() at 0 and createGbCost() at 500, the text says
    // 500 in the second currency.
    const std::string price =
        paid > 0 ? toText(paid) + lang("rmb") : toText(TeamConfig::createGbCost()) + lang("youxibi");
    txtInfo->setText(lang("teamCreateTip0", price));
    constexpr int longest = 12;
    takeCleanText(txtInput, longest);
    txtInput->setText(lang("teamCreateTip3"));
    txtInput->addEventListener("focusIn", bind(this, &TeamCreatePopup::onFocus));
    btnOk->setLabel(lang("teamCreate"));
    btnOk->clickHandler = bind(this, &TeamCreatePopup::onOk);
    btnCancel->setLabel(lang("cancel0"));
    btnCancel->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_CREATE_TEAM_VIEW); });
}

TeamCreatePopup::Typing TeamCreatePopup::typing() const { return {txtInput, btnOk}; }

void TeamCreatePopup::onFocus() {
    // exchange() returns the old value, so only the first focus clears the field and later ones
    // keep what was typed.
    if (!std::exchange(_touched, true)) txtInput->setText("");
}

void TeamCreatePopup::onOk() {
    const std::string name = txtInput->text();
    // The hint counts as no name, for it is still the field's text if the player never focused it.
    if (name.empty() || name == lang("teamCreateTip3") || name.find_first_of(" *") != std::string::npos)
        return showAlert("teamCreateTip2");
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    if (!screen) return;
    const auto event = make<TeamEvents>(TeamEvents::CREATE_TEAM);
    event->name = name;
    screen->dispatchEvent(event);
}

} // namespace qm
