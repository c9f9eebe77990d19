/*
 * Shows one result popup and removes its own mediator from the facade when the popup has ended.
 * Unlike the stage list, the popup is held in the mediator itself rather than in `UIManager`.
 */
#include "mvc/ui/challenge/UIChallengeResultMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/ui/challenge/ChallengeResultView2.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "zgamenet/logicServerData/Challenge.h"

namespace qm {

UIChallengeResultMediator::UIChallengeResultMediator()
    : PopupMediator(NAME, {Names::SHOW_CHALLENGE_RESULT_VIEW, Names::DISPOSE_CHALLENGE_RESULT_VIEW},
                    &UIChallengeResultMediator::challengeResultView) {}

void UIChallengeResultMediator::open(const Value& body) {
    if (challengeResultView) return;
    // The body is a list whose order matters: the stage first, then the server's result.
    add(challengeResultView = make<ChallengeResultView2>(body.at(0).as<ChallengeLevel>(), body.at(1).as<ChlgEndR>()));
}

void UIChallengeResultMediator::ended() { ApplicationFacade::getInstance().removeMediator(NAME); }

// Has to be called again for a later result, since `ended` removes the mediator each time.
void makeChallengeResultMediator() {
    ApplicationFacade::getInstance().registerMediator(make<UIChallengeResultMediator>());
}

} // namespace qm
