/*
 * Shows the ladder record as two pages behind a tab bar, statistics and curve. A click on a tab
 * does not turn the page itself: it sends a select event, and the listener answers with
 * showContent, supplying the curve's values through showCurve. Both need built to have run, as it
 * creates the curve and the page stack.
 */
#include "mvc/ui/ladder/LadderRecordView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/ladder/LadderCurveView.h"
#include "mvc/ui/ladder/LadderStatisticsView.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextTab.h"
#include "uikit/display/event/ListEvents.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(LadderRecordView)

void LadderRecordView::built() {
    BaseObject::built();
    tab->setLabels({text("ladder_btlrlt_tongji"), text("ladder_btlrlt_quxian"), text("ladder_btlrlt_saiji")});
    tab->btnArr().back().as<DisplayObject>()->setVisible(false); // the page of the season has nothing to show
    tab->selectedHandler = bind(this, &LadderRecordView::onTab);
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_LD_DETAIL_VIEW); };
    curve_ = make<LadderCurveView>();
    add(curve_);
    // The order has to match STATISTICS = 0 and CURVE = 1, since showContent passes its index
    // straight on.
    pages_ = make<Slice>(std::vector<Ref<DisplayObject>>{statistics, curve_});
    statistics->setUserData(info_);
    tab->setSelectedIndex(STATISTICS);
}

void LadderRecordView::onTab(int index) { dispatchEvent(make<SelectEvent>(SelectEvent::SELECT, true, false, index)); }

void LadderRecordView::showContent(int32_t index) { pages_->setIndex(index); }
void LadderRecordView::showCurve(const List<int32_t>& lss) { curve_->setData(lss); }

void LadderRecordView::destroy() {
    curve_->destroy();
    BaseObject::destroy();
}

} // namespace qm
