/*
 * Requests the player's ladder record and puts it in a popup once the answer is there; the view is
 * made in the answer's handler, since it is built from that data.
 */
#include "mvc/ui/ladder/UILadderDetailMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/ui/ladder/LadderDetailMediator.h"
#include "mvc/ui/ladder/LadderRecordView.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

UILadderDetailMediator::UILadderDetailMediator()
    : PopupMediator(NAME, {Names::SHOW_LD_DETAIL_VIEW, Names::DISPOSE_LD_DETAIL_VIEW}, &UIManager::ladderDetailView,
                    Logic::of<LadderDetailMediator>()) {}

void UILadderDetailMediator::open(const Value&) {
    ladderProxy()->getPlayerLadderInfo(awaitHere(guarded(this, [this](const Ref<GlInfRe>& info) {
        Ref<LadderRecordView>& view = uiManager().ladderDetailView;
        // If two requests were sent before either was answered, the later answer finds the view
        // already set and leaves it alone.
        if (!view) add(view = make<LadderRecordView>(info));
    })));
}

} // namespace qm
