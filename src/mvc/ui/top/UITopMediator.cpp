/*
 * Creates the desktop rankings on the first opening, reuses the view as long as the UI manager
 * holds it, and asks for the first rows each time.
 */
#include "mvc/ui/top/UITopMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/top/RankView.h"
#include "mvc/ui/top/TopMediator.h"

namespace qm {

UITopMediator::UITopMediator()
    : PopupMediator(NAME, {Names::SHOW_TOP_VIEW, Names::DISPOSE_TOP_VIEW}, &UIManager::topView,
                    Logic::of<TopMediator>()) {}

void UITopMediator::open(const Value&) {
    Ref<RankView>& view = uiManager().topView;
    if (!view) view = make<RankView>();
    add(view);
    // Sent last, when the view that is to receive the rows is in place.
    sendNotification(Names::SHOW_TOP_DATAS);
}

} // namespace qm
