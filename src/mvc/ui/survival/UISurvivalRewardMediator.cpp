/*
 * Gives the popup base class the two notification names, the shared field for the view and the
 * logic mediator, so that only the creation of the view is left to `open`.
 */
#include "mvc/ui/survival/UISurvivalRewardMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/survival/SurvivalRewardMediator.h"
#include "mvc/ui/survival/SurvivalRewardView2.h"
#include "mvc/ui/UIManager.h"

namespace qm {

UISurvivalRewardMediator::UISurvivalRewardMediator()
    : PopupMediator(NAME, {Names::SHOW_SURVIVALREWARD_VIEW, Names::DISPOSE_SURVIVALREWARD_VIEW},
                    &UIManager::survivalRewardView, Logic::of<SurvivalRewardMediator>()) {}

void UISurvivalRewardMediator::open(const Value& states) {
    Ref<SurvivalRewardView2>& view = uiManager().survivalRewardView;
    // `view` refers to the shared field, so this assignment also registers the popup there.
    if (!view) add(view = make<SurvivalRewardView2>(states));
}

} // namespace qm
