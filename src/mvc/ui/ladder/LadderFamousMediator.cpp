#include "mvc/ui/ladder/LadderFamousMediator.h"

#include "mvc/events/LadderEvent.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/ladder/LadderFamousView.h"
#include "mvc/ui/UIManager.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

void LadderFamousMediator::onRegister() {
    uiManager().ladderFamousView->addEventListener(LadderEvent::SEASON_SELECTED,
                                                   bind(this, &LadderFamousMediator::fetch));
    fetch();
}

void LadderFamousMediator::onRemove() {
    uiManager().ladderFamousView->removeEventListener(LadderEvent::SEASON_SELECTED,
                                                      bind(this, &LadderFamousMediator::fetch));
}

/// Requests the ranking of the chosen season. Until the reply, the busy indicator keeps the player from choosing
/// another season.
void LadderFamousMediator::fetch() {
    showBusy();
    ladderProxy()->getLadderSeasonRanking(uiManager().ladderFamousView->season(), [](const Ref<GSnRkR>& reply) {
        if (const Ref<LadderFamousView>& view = uiManager().ladderFamousView) view->setUserData(reply);
    });
}

} // namespace qm
