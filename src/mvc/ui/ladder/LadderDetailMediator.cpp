/*
 * Turns the popup to the chosen page and, only for the curve's page, asks the server for the
 * scores.
 */
#include "mvc/ui/ladder/LadderDetailMediator.h"

#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/ui/ladder/LadderRecordView.h"
#include "mvc/ui/UIManager.h"
#include "uikit/display/event/ListEvents.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

void LadderDetailMediator::onRegister() {
    uiManager().ladderDetailView->addEventListener(SelectEvent::SELECT, bind(this, &LadderDetailMediator::onSelect));
}

void LadderDetailMediator::onSelect(SelectEvent& event) {
    uiManager().ladderDetailView->showContent(event.index);
    if (event.index != LadderRecordView::CURVE) return;
    ladderProxy()->getPlayerLadderCurveInfo([](const Ref<VDInfRe>& reply) {
        // The popup may have closed before the reply comes, so it is looked up again here and the
        // reply dropped if there is none.
        if (const Ref<LadderRecordView>& view = uiManager().ladderDetailView) view->showCurve(reply->lss);
    });
}

} // namespace qm
