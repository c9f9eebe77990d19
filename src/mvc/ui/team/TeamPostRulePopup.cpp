/*
 * Reuses the post panel for reading only: all posts can be chosen to see their rights, but the
 * buttons that act on a member are hidden.
 */
#include "mvc/ui/team/TeamPostRulePopup.h"

#include "config/LanManager.h"
#include "config/team/TeamDutyConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "uikit/component/DropListCustom.h"
#include "uikit/component/TextMaskButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(TeamPostRulePopup)

void TeamPostRulePanel::built() {
    TeamPostPanel::built();
    for (const Ref<Button>& button :
         {Ref<Button>(btnFire), Ref<Button>(btnOk), Ref<Button>(btnCancel), Ref<Button>(btnTransferLeader)})
        button->setVisible(false);
    // Must follow the base class's `built`, which prepares the drop-down list.
    setPosts(TeamDutyConfig::getAllDuty());
}

void TeamPostRulePopup::built() {
    BaseObject::built();
    tab->setLabels({lang("post")});
    // The view has a tab for assigning gifts too; it is hidden along with its panel.
    tab->btnArr().back().as<DisplayObject>()->setVisible(false);
    tab->setSelectedIndex(0);
    tab->setInteractiveEnable(false);
    assignPanel->setVisible(false);
    btnClose->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_POST_RULE_POPUP); });
}

} // namespace qm
