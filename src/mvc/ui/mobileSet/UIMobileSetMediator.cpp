/*
 * Opens the settings view with the player's settings and the defaults, and hands each changed
 * value to the tool proxy to save.
 */
#include "mvc/ui/mobileSet/UIMobileSetMediator.h"

#include "config/ToolConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/ui/mobileSet/MobileSetView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

UIMobileSetMediator::UIMobileSetMediator()
    : PopupMediator(NAME, {Names::MOBILE_SHOW_SET_VIEW, Names::MOBILE_DISPOSE_SET_VIEW}, &UIManager::mobileSetView, {},
                    {Names::MOBILE_CHANGE_SET_VALUE}) {}

void UIMobileSetMediator::open(const Value&) {
    // A reference, so a new view is also stored in the manager; one that exists is filled again.
    Ref<MobileSetView>& view = uiManager().mobileSetView;
    if (!view) view = make<MobileSetView>();
    view->initData(toolProxy()->userToolData, toolProxy()->initData);
    uiManager().addPopup(view);
}

// SetBarView::saveValue sends this body: the setting's id and a whole percent.
void UIMobileSetMediator::handle(const Notification& change) {
    toolProxy()->saveWithId(change.body["id"].toInt32(), change.body["value"].toInt32());
}

} // namespace qm
