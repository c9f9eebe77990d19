/*
 * Shows the start of the ranking in a fixed column of rows, without a scrolling list. The rows are
 * created once, hidden, and later filled or hidden again to fit the places received. The three
 * buttons only dispatch events, so their effect is left to the listeners.
 */
#include "mvc/ui/ladder/MorvaneLadderLeftTopView.h"

#include "config/LanManager.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/ui/ladder/MorvaneLadderLeftTopListItemView.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMask.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(MorvaneLadderLeftTopView)

void MorvaneLadderLeftTopView::built() {
    // The most places that can show; further ones are ignored.
    constexpr int shown = 15;
    BaseObject::built();
    txtTitle->setText(lang("rankTitle"));
    txtEmpty->setText(text("noRanking"));
    txtRankT->setText(lang("rank"));
    txtNameT->setText(lang("roleName"));
    txtScoreT->setText(lang("jifen"));
    btnFamous->setLabel(text("famous_players"));
    btnRule->setLabel(text("ladder_rule"));
    btnMore->setLabel(text("more_rank"));
    btnFamous->clickHandler =
        guarded(this, [this] { dispatchEvent(make<LadderEvent>(LadderEvent::FAMOUS_CLICK, true)); });
    btnRule->clickHandler = guarded(this, [this] { dispatchEvent(make<LadderEvent>(LadderEvent::RULE_CLICK, true)); });
    btnMore->clickHandler = guarded(this, [this] { dispatchEvent(make<Event>(TOP_CLICK, true)); });

    // Rows are stacked below the heading: if it ends at 60 and a row is 25 high, they start at 60,
    // 85, 110 and so on.
    double y = txtRankT->y() + txtRankT->height();
    for (int i = 0; i < shown; ++i) {
        const auto row = make<MorvaneLadderLeftTopListItemView>();
        row->setY(y);
        row->setVisible(false);
        y += row->height();
        addObject(row);
        rows_.push_back(row);
    }
}

void MorvaneLadderLeftTopView::setDataProvider(const List<Ref<GldTInf>>& places) {
    // Unlike an empty list, which hides the rows and shows the notice, this case leaves the view
    // as it was.
    if (places.none()) return;
    int place = 0;
    for (const auto& row : rows_) {
        // With 4 places the first four rows show and the other eleven are hidden, including those
        // filled by a longer ranking before.
        row->setVisible(place < places.size());
        // Hidden rows are skipped, as there is no place at their index.
        if (row->visible()) row->setUserData(places.at(place));
        ++place;
    }
    txtEmpty->setVisible(places.empty());
}

} // namespace qm
