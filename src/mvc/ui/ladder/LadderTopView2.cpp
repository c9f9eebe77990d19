/*
 * Fills the ranking popup: fixed captions once when it is built, then the places whenever a new
 * ranking is set. The list draws its rows by calling back with an index into the stored places.
 * The player's own rank is set by a separate call and does not depend on the list.
 */
#include "mvc/ui/ladder/LadderTopView2.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/ladder/MorvaneLadderLeftTopListItemView.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMask.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(LadderTopView2)

void LadderTopView2::built() {
    BaseObject::built();
    txtTitle->setText(lang("rankTitle"));
    txtEmpty->setText(text("noRanking"));
    txtRankT->setText(lang("rank"));
    txtNameT->setText(lang("roleName"));
    txtScoreT->setText(lang("jifen"));
    txtTip->setText(lang("rankRefreshTip"));
    btnClose->setLabel(lang("close"));
    // The button only asks for disposal by a notification; the view does not remove itself.
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_LADDER_TOP_VIEW); };
    list->renderHandler = bind(this, &LadderTopView2::onRow);
    list->setRenderClass(RenderClass::of<LadderTopItem2>());
    list->setLength(0);
    list->setSlider(slider);
}

void LadderTopView2::setDataProvider(const List<Ref<GldTInf>>& places) {
    places_ = places;
    list->setLength(places_.size());
    // Goes back to the first place, as the former position means nothing in a new ranking.
    list->setIndex(0);
    txtEmpty->setVisible(places_.empty());
}

void LadderTopView2::showMyRank(int32_t rank) { txtMyRank->setText(lang("myRank0", rank)); }

void LadderTopView2::onRow(const Ref<LadderTopItem2>& row, int index) { row->setUserData(places_.at(index)); }

} // namespace qm
