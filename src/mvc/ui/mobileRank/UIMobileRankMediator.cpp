#include "mvc/ui/mobileRank/UIMobileRankMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/mobileRank/MobileRankView.h"
#include "mvc/ui/top/TopMediator.h"
#include "mvc/ui/UIManager.h"

namespace qm {

UIMobileRankMediator::UIMobileRankMediator()
    : PopupMediator(NAME, {Names::MOBILE_SHOW_RANK_VIEW, Names::MOBILE_DISPOSE_RANK_VIEW}, &UIManager::mobileRankView,
                    Logic::of<TopMediator>()) {}

void UIMobileRankMediator::open(const Value&) {
    sendNotification(Names::SHOW_LOAD_VIEW);
    Ref<MobileRankView>& view = uiManager().mobileRankView;
    if (!view) view = make<MobileRankView>();
    add(view);
    // Closes the busy indicator before the first request, because the request shows the indicator again until the
    // reply. A reply doesn't tell which request it answers, so the player must not make a second request meanwhile.
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    view->initRankData();
}

} // namespace qm
