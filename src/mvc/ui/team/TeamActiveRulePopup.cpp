/*
 * Shows a table of identities and the activity points that each needs, one row per entry of the
 * configuration. built() labels the buttons and gives each row its record, which the row turns
 * into two texts. Closing only sends a notification; the popup doesn't remove itself.
 */
#include "mvc/ui/team/TeamActiveRulePopup.h"

#include "config/LanManager.h"
#include "config/team/TeamMemberIdentityConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(TeamActiveRuleItem)
RECORD_TABLE(TeamActiveRulePopup)

void TeamActiveRuleItem::setUserData(const Value& identity) {
    BaseObject::setUserData(identity);
    // The record must not be null, as it is dereferenced here.
    const TeamMemberIdentityVO& row = *identity.as<TeamMemberIdentityVO>();
    txtLevel->setText(TeamMemberIdentityConfig::getIdentityName(row.identity));
    txtActive->setText(toText(row.active));
}

void TeamActiveRulePopup::built() {
    BaseObject::built();
    // The first three are buttons that serve as headings, so they take no clicks.
    const std::tuple<Ref<TextButton>, const char*, bool> labels[] = {
        {btnTitle, "indentityRule", false},
        {btnLevel, "identity", false},
        {btnActive, "neededActive", false},
        {btnCancel, "close", true},
    };
    for (const auto& [button, key, clickable] : labels) {
        button->setLabel(lang(key));
        button->setInteractiveEnable(clickable);
    }
    const auto close = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_ACTIVE_RULE_POPUP); });
    btnCancel->clickHandler = close;
    btnClose->clickHandler = close;

    const std::vector<Ref<TeamMemberIdentityVO>> rows = TeamMemberIdentityConfig::getAll();
    // The handler keeps its own copy of `rows`, because the list may call it after built() has
    // returned.
    list->renderHandler = guarded(
        this, [rows](const Ref<BaseObject>& row, int index) { row->setUserData(rows.at(static_cast<size_t>(index))); });
    list->setRenderClass(RenderClass::of<TeamActiveRuleItem>());
    list->setLength(toInt32(rows.size()));
    list->setSlider(slider);
}

} // namespace qm
