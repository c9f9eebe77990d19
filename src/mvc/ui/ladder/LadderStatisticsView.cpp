/*
 * Turns a ladder record into sixteen captioned rows and hands them to a scrolling list. The list
 * holds no data of its own: it calls back with a row and an index, and the row's texts are then
 * looked up in the stored vector. Setting new user data therefore rebuilds that vector first and
 * tells the list its length afterwards.
 */
#include "mvc/ui/ladder/LadderStatisticsView.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(LadderStatisticsItem)
RECORD_TABLE(LadderStatisticsView)

void LadderStatisticsItem::show(const LadderStatistic& row) {
    txtT->setText(row.label);
    txtValue->setText(row.value);
}

void LadderStatisticsView::built() {
    BaseObject::built();
    list->renderHandler = bind(this, &LadderStatisticsView::onRow);
    list->setRenderClass(RenderClass::of<LadderStatisticsItem>());
    list->setSlider(slider);
}

// A share is a fraction of one: 0.1234 becomes "12.34".
static std::string hundredths(double share) { return toFixed(share * 100, 2); }
static std::string rate(double share) { return hundredths(share) + "%"; }
// Zero on either side gives "0", which also keeps the divisor from being zero. Otherwise 7 kills
// and 3 deaths give 233.33, rounded to 233, so 2.33.
static std::string ratio(double kills, double deaths) {
    return kills <= 0 || deaths <= 0 ? "0" : toText(std::round(kills / deaths * 100) / 100);
}

static std::vector<LadderStatistic> rowsOf(const GlInfRe& record) {
    // The order here is the order on screen. A rank of zero or less shows as "--", and the last
    // row holds a whole sentence in its label, so its value stays empty.
    return {{text("ladder_stat_curjifen"), toText(record.p)},
            {text("ladder_stat_hijifen"), toText(record.mp)},
            {text("ladder_stat_btlcount"), toText(record.fn)},
            {text("ladder_stat_runrate"), rate(record.rr)},
            {text("kdb"), ratio(record.k, record.d)},
            {text("kl"), toText(record.k)},
            {text("dead"), toText(record.d)},
            {text("batoulv"), rate(record.hsr)},
            {text("ladder_stat_baopocount"), toText(record.hsn)},
            {text("ladder_stat_baopowinrate"), rate(record.hdr)},
            {text("ladder_stat_duikcount"), toText(record.cn)},
            {text("ladder_stat_duikwinrate"), rate(record.cr)},
            {text("ladder_stat_juzhcount"), toText(record.sn)},
            {text("ladder_stat_juzhwinrate"), rate(record.sr)},
            {text("ladder_stat_paiming"), record.pt > 0 ? toText(record.pt) : "--"},
            {text("ladder_stat_beatp") + hundredths(record.topR) + text("ladder_stat_beatp1"), ""}};
}

void LadderStatisticsView::setUserData(const Value& record) {
    BaseObject::setUserData(record);
    const Ref<GlInfRe> known = record.as<GlInfRe>();
    rows_ = known ? rowsOf(*known) : std::vector<LadderStatistic>{};
    list->setLength(static_cast<int>(rows_.size()));
}

void LadderStatisticsView::onRow(const Ref<LadderStatisticsItem>& row, int index) {
    // The index is not checked, so the list's length must always equal the size of `rows_`.
    row->show(rows_[static_cast<size_t>(index)]);
}

} // namespace qm
