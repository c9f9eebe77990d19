#include "mvc/ui/ladder/UILadderDetailMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/ladder/LadderDetailMediator.h"
#include "mvc/manager/ladder/LadderProxy.h"
#include "mvc/manager/LogicMediatorManager.h"
#include "mvc/manager/ServerReply.h"
#include "mvc/ui/ladder/LadderRecordView.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

UILadderDetailMediator::UILadderDetailMediator()
    : PopupMediator(NAME, {Names::SHOW_LD_DETAIL_VIEW, Names::DISPOSE_LD_DETAIL_VIEW}, &UIManager::ladderDetailView,
                    LadderDetailMediator::NAME) {}

void UILadderDetailMediator::open(const Value&) {
    ladderProxy()->getPlayerLadderInfo(awaitHere([](const Ref<GlInfRe>& info) {
        Ref<LadderRecordView>& view = uiManager().ladderDetailView;
        if (view) return;
        view = make<LadderRecordView>(info);
        uiManager().addPopup(view);
        LogicMediatorManager::instance().createMediator<LadderDetailMediator>(LadderDetailMediator::NAME);
    }));
}

} // namespace qm
