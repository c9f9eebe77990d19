/*
 * Opens the list of stages and has it filled, with `ChallengeMediator` as the logic behind the
 * popup. A request while the list is open is ignored.
 */
#include "mvc/ui/challenge/UIChallengeMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/challenge/ChallengeMediator.h"
#include "mvc/ui/challenge/ChallengeView2.h"
#include "mvc/ui/UIManager.h"

namespace qm {

UIChallengeMediator::UIChallengeMediator()
    : PopupMediator(NAME, {Names::SHOW_CHALLENGE_VIEW, Names::DISPOSE_CHALLENGE_VIEW}, &UIManager::challengeView,
                    Logic::of<ChallengeMediator>()) {}

void UIChallengeMediator::open(const Value&) {
    Ref<ChallengeView2>& view = uiManager().challengeView;
    if (view) return;
    sendNotification(Names::SHOW_LOAD_VIEW);
    // The slot is filled before `add` runs, and both come before the data request, because
    // `ChallengeMediator` looks for the view in that slot.
    add(view = make<ChallengeView2>());
    sendNotification(Names::INIT_CHALLENGE_DATA);
    sendNotification(Names::RESET_GIFT_INDEX);
}

} // namespace qm
