/*
 * Builds a two-page popup whose tabs switch a slice between activities and gift codes. A tab
 * choice arrives in `onTab`, which turns the page, and server answers are handed down to the
 * activities page. Closing goes out as a notification, so the view doesn't remove itself.
 */
#include "mvc/ui/activity/ActivityView2.h"

#include "config/ActConfig.h"
#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/activity/ActivityDetailView2.h"
#include "mvc/ui/activity/CDKeyView2.h"
#include "mvc/ui/activity/DailyView.h"
#include "mvc/vo/act/ActivityVO.h"
#include "uikit/component/Button.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(ActivityView2)

enum { ACTIVITIES, GIFT_CODES };

void ActivityView2::built() {
    BaseObject::built();
    name = "actView"; // lets test scripts tell this view's tabs from those of other open screens
    tab->setLabels({lang("act"), lang("exchange")});
    // Starts at 1, so tab 0 stays as it is. With four buttons, 1 shows if gift codes are
    // configured, while 2 and 3 are hidden.
    for (size_t i = GIFT_CODES; i < tab->btnArr().size(); ++i)
        tab->btnArr()[i]->setVisible(i == GIFT_CODES && !ActConfig::s().codeGifts.empty());
    // The order must match the enum, because the tab's index is used as the page's index.
    pages_ = make<Slice>(std::vector<Ref<DisplayObject>>{activity, cdKey});
    tab->selectedHandler = bind(this, &ActivityView2::onTab);
    tab->setIndex(ACTIVITIES);
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_ACT_VIEW); };
}

void ActivityView2::onTab(int page) {
    pages_->setIndex(page);
    if (page == GIFT_CODES) cdKey->startTyping();
}

void ActivityView2::showChargeRank(const List<Ref<PPy>>& list) {
    if (tab->index() == ACTIVITIES) activity->showChargeRank(list);
}
void ActivityView2::showDailyData(const Ref<Atn>& record) {
    if (tab->index() == ACTIVITIES) activity->showDailyData(record);
}

} // namespace qm
