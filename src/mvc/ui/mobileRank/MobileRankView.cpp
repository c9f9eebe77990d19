/*
 * Turns the player's choice on two tab bars into a request, and shows the places that come back.
 * `onTab` looks up both tab positions in the tables `periods` and `values`, and dispatches the ids
 * it finds. The answer arrives through `setRankData`, which keeps the places so that `onRow` can
 * hand them to the rows one by one.
 */
#include "mvc/ui/mobileRank/MobileRankView.h"

#include "config/LanManager.h"
#include "mvc/events/TopEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

RECORD_TABLE(RankItemView)
RECORD_TABLE(MobileRankView)

namespace {

// In the order of the tabs.
constexpr struct {
    int32_t id;
    const char* label;
} periods[] = {{4, "tt_4"}, {2, "tt_2"}, {1, "tt_1"}};
// Same order as the labels that `built` gives `rankTypeTab`: its third tab, index 2, asks for id 8
// under the heading "kill_numm".
constexpr struct {
    int32_t id;
    const char* head;
} values[] = {{5, "exp"}, {7, "win_cnt"}, {8, "kill_numm"}, {9, "youxibi"}};

} // namespace

void RankItemView::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<TopInfo> place = data.as<TopInfo>();
    if (!place) return;
    rank->setText(toText(place->t));
    playerName->setText(place->n);
    value->setText(place->td);
}

void MobileRankView::built() {
    BaseObject::built();
    title->setText("排名");
    ranking->setText(lang("rank"));
    playerName->setText(lang("nick_ame"));

    rankTypeTab->setLabels({"经验", "战绩", "击杀", "K币"});
    rankTimeTab->setLabels({lang(periods[0].label), lang(periods[1].label), lang(periods[2].label)});
    // No handler is attached yet, so this choice doesn't reach `onTab` here. The first request
    // waits for `initRankData`.
    rankTimeTab->setSelectedIndex(0);
    rankTypeTab->selectedHandler = bind(this, &MobileRankView::onTab);
    rankTimeTab->selectedHandler = bind(this, &MobileRankView::onTab);

    list->renderHandler = bind(this, &MobileRankView::onRow);
    list->setRenderClass(RenderClass::of<RankItemView>());
    closeBtn->clickHandler = [] { sendNotification(Names::MOBILE_DISPOSE_RANK_VIEW); };
}

void MobileRankView::initRankData() { rankTypeTab->setIndex(0); }

void MobileRankView::onTab() {
    const auto& shown = values[rankTypeTab->index()];
    value->setText(lang(shown.head));
    const auto chosen = make<TopEvent>(TopEvent::CHILD_CLICK);
    chosen->id = periods[rankTimeTab->index()].id;
    chosen->childId = shown.id;
    dispatchEvent(chosen);
}

void MobileRankView::setRankData(const List<Ref<TopInfo>>& places) {
    // Stored before the list changes, since `onRow` reads `places_` whenever a row is to be
    // filled.
    places_ = places;
    list->setLength(places_.size());
    list->setIndex(0);
}

void MobileRankView::onRow(const Ref<RankItemView>& row, int index) { row->setUserData(places_.at(index)); }

} // namespace qm
