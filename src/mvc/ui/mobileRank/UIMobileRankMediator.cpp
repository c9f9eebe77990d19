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
    // Closes the busy indicator before the first request, which shows it again until the reply. Closing it later would
    // let the player make a second request too early, and a reply doesn't tell which request it answers.
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    view->initRankData();
}

} // namespace qm
