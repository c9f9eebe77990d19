/*
 * Opens the full ranking at once, still without rows, and fills it when the server's answer
 * arrives. The busy sign goes up before the request and is taken down by the answer.
 */
#include "mvc/ui/ladder/UILadderTopMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/ladder/LadderTopView2.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

UILadderTopMediator::UILadderTopMediator()
    : PopupMediator(NAME, {Names::SHOW_LADDER_TOP_VIEW, Names::DISPOSE_LADDER_TOP_VIEW}, &UIManager::ladderTopView) {}

void UILadderTopMediator::open(const Value&) {
    constexpr int32_t rows = 100;
    showBusy();
    if (Ref<LadderTopView2>& view = uiManager().ladderTopView; !view) {
        view = make<LadderTopView2>();
        uiManager().addPopup(view);
    }
    ladderProxy()->getTops(rows, [](const Ref<GldTRe>& reply) {
        // The popup may have been closed in the meantime; then the rows are dropped, but the busy
        // sign still has to go.
        if (const Ref<LadderTopView2>& view = uiManager().ladderTopView) {
            view->setDataProvider(reply->ps);
            view->showMyRank(reply->t);
        }
        closeBusy();
    });
}

} // namespace qm
