/*
 * Creates the achievements view on request and keeps it in the UI manager's slot that the
 * constructor names to the base class.
 */
#include "mvc/ui/achievement/UIAchievementMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/achievement/AchiProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/achievement/AchievementMediator.h"
#include "mvc/ui/achievement/AchievementView2.h"

namespace qm {

UIAchievementMediator::UIAchievementMediator()
    : PopupMediator(NAME, {Names::SHOW_ACHI_VIEW, Names::DISPOSE_ACHI_VIEW}, &UIManager::achiView,
                    Logic::of<AchievementMediator>()) {}

void UIAchievementMediator::open(const Value&) {
    Ref<AchievementView2>& view = uiManager().achiView;
    // A second request while the view is open changes nothing.
    if (view) return;
    showBusy();
    // The slot is filled before `add` runs, because `AchievementMediator` looks for the view
    // there.
    add(view = make<AchievementView2>(achiProxy()->achis));
    closeBusy();
}

} // namespace qm
