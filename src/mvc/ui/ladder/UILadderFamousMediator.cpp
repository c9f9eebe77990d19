/*
 * Creates the hall of fame's view when there is none yet and adds it as a popup, without
 * requesting any data here.
 */
#include "mvc/ui/ladder/UILadderFamousMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/ladder/LadderFamousMediator.h"
#include "mvc/ui/ladder/LadderFamousView.h"

namespace qm {

UILadderFamousMediator::UILadderFamousMediator()
    : PopupMediator(NAME, {Names::SHOW_LADDER_FAMOUS_VIEW, Names::DISPOSE_LADDER_FAMOUS_VIEW},
                    &UIManager::ladderFamousView, Logic::of<LadderFamousMediator>()) {}

void UILadderFamousMediator::open(const Value&) {
    Ref<LadderFamousView>& view = uiManager().ladderFamousView;
    // `view` refers to the UI manager's own slot, so a second request finds the existing view and
    // adds that one again.
    if (!view) view = make<LadderFamousView>();
    add(view);
}

} // namespace qm
