/*
 * Hands the activity centre's view and its code field to the base class; without a view it serves
 * nothing.
 */
#include "mvc/ui/activity/ActivityMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/activity/ActivityView2.h"
#include "mvc/ui/UIManager.h"

namespace qm {

ActivityMediator::ActivityMediator() : GiftCodeMediator(NAME, Names::DISPOSE_ACT_VIEW) {}

void ActivityMediator::onRegister() {
    if (const Ref<ActivityView2>& view = uiManager().actView) serve(view, view->cdKey);
}

} // namespace qm
