/*
 * Shows the rankings as a list of rows under the buttons of four periods. A choice leaves as an
 * event, and the answer comes back through `setDataProvider` for the rows and `setTarget` for the
 * titles of the columns. `onRow` then fills each row the list asks for from `places_`. For clans,
 * `teamGroup_` remembers the period, so that a later choice of the squad size can be sent with it.
 */
#include "mvc/ui/top/RankView.h"

#include "config/LanManager.h"
#include "config/TopConfig.h"
#include "mvc/events/TopEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/top/RankBtns.h"
#include "mvc/ui/top/RankItem.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(RankView)

void RankView::built() {
    BaseObject::built();
    const std::pair<Ref<TextField>, const char*> heads[] = {
        {txtT, "rankTitle"}, {txtRankT, "rank"}, {txtNameT, "nick_ame"}, {txtExpT, "exp"}, {txtTrendT, "top_c"}};
    for (const auto& [field, key] : heads) field->setText(text(key));
    txtTip->setText(lang("rankRefreshTip"));
    txtModeT->setText(lang("teamBattleModeTitle"));

    const std::vector<Ref<TopInfoConfig>> periods = TopConfig::s().topTypes.getArray();
    size_t period = 0;
    // Gives the configured periods to the groups in order. Labels count from 1, `tt_1` to `tt_4`,
    // and are set even if there are fewer periods than groups; such a group then gets no user
    // data.
    for (const Ref<RankBtns>& group : {rankTotal, rankMonth, rankWeek, rankDay}) {
        if (period < periods.size()) group->setUserData(periods[period]);
        group->btnTitle->setLabel(text("tt_" + toText(++period)));
    }
    rankTotal->select(rankTotal->btn0);

    list->renderHandler = bind(this, &RankView::onRow);
    list->setRenderClass(RenderClass::of<RankItem>());
    list->setSlider(slider);
    // Starts with an empty list, so that the list's length and `places_` agree before the first
    // answer arrives.
    setDataProvider(List<Ref<Record>>::of());

    dropMode->setDataProvider(List<std::string>::of({lang("teamBattleMode0"), lang("teamBattleMode1")}));
    dropMode->selectedHandler = bind(this, &RankView::onMode);
    showTeamMode(false);
    btnClose->clickHandler = guarded(this, [this] { dispatchEvent(make<Event>("close", true)); });
}

// --- The rows ----------------------------------------------------------------------------------------------------

void RankView::setDataProvider(const List<Ref<Record>>& places) {
    // Stored before the length is set, because `onRow` looks up its place here and must not meet
    // the old rows with the new length.
    places_ = places;
    list->setLength(places_.size());
    list->setIndex(0);
}

void RankView::onRow(const Ref<RankItem>& row, int index) {
    const Ref<Record> place = places_.at(index);
    // The type of the record decides how the row is filled. What isn't a `TopInfo` is taken as a
    // clan.
    if (const Ref<TopInfo> player = place.as<TopInfo>()) row->setData(*player, index);
    else row->setTeamData(*place.as<TTopInfo>(), index);
}

void RankView::setTarget(int32_t category) {
    constexpr struct {
        int32_t category;
        const char* value;
    } values[] = {{5, "exp"}, {6, "achi_point"}, {7, "win_cnt"}, {8, "kill_numm"}, {9, "youxibi"}, {10, "winTimes"}};
    constexpr int32_t clans = 10;
    // Category 7, for example, gives the title `win_cnt` over names aligned left; category 10
    // gives `winTimes` and centres the title `team`.
    const auto row = std::ranges::find(values, category, [](const auto& value) { return value.category; });
    if (row == std::end(values)) return; // keeps the titles when only the squad size has changed: `category` is 0 then
    txtExpT->setText(text(row->value));
    txtNameT->setText(text(category == clans ? "team" : "nick_ame"));
    TextFormat format = txtNameT->format();
    format.align = category == clans ? TextAlign::centre : TextAlign::left; // like the names below the title
    txtNameT->setFormat(format);
}

// --- The choice --------------------------------------------------------------------------------------------------

void RankView::resetBtns(const Ref<RankBtns>& clickBtn) {
    // When the clans of another period are chosen, the choice of the mode goes back to the first one.
    if (clickBtn && clickBtn != teamGroup_.lock()) dropMode->setLabel(lang("teamBattleMode0"));
    // Replaced only after the comparison above, which needs the previous group. A ranking of
    // players passes null here, and `onMode` then has no period to ask for and sends nothing.
    teamGroup_ = clickBtn;
    for (const Ref<RankBtns>& group : {rankTotal, rankMonth, rankWeek, rankDay}) group->resetBtns();
}

void RankView::showTeamMode(bool visible) {
    txtModeT->setVisible(visible);
    dropMode->setVisible(visible);
}

void RankView::onMode(int entry) {
    // Translates the entry of the list into the squad size's id: entry 0 is mode 2, squads of six,
    // and entry 1 is mode 1, squads of three. `entry` must be 0 or 1.
    constexpr int32_t modes[] = {2, 1};
    const Ref<RankBtns> group = teamGroup_.lock();
    if (!group) return;
    const auto chosen = make<TopEvent>(TopEvent::TEAM_CLICK, true);
    // Only the period and the mode are filled in, not `childId`; `setTarget` thus gets no new
    // category and leaves the titles alone.
    chosen->id = group->period();
    chosen->modeId = modes[entry];
    dispatchEvent(chosen);
}

} // namespace qm
