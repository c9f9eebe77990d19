/*
 * Shows the ranking of one season beside a list of season tabs. Choosing a tab only updates the
 * tabs and sends an event; the ranking comes later through setUserData. Before the first ranking
 * there are no tabs or rows, and both the ranking's parts and the prompt are hidden. Afterwards
 * exactly one of these two is visible, depending on whether the ranking has places.
 */
#include "mvc/ui/ladder/LadderFamousView.h"

#include "config/LadderSeasonConfig.h"
#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/ladder/LadderFamousItem.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/ComplexButton.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMask.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(LadderFamousView)

static std::string nameOf(int32_t season) { return lang("ladder_season", lang("number_" + toText(season))); }

/// Says when the present season ends or, if that is more than thirty days away, that it is running.
static std::string prompt() {
    // 30 * 24 * 3600 * 1000, as the times compared here are in milliseconds.
    constexpr double near = 2'592'000'000; // thirty days
    const int32_t season = QMGameEngine::s().chaPlayer->ladderSeason;
    const Ref<LadderSeasonVO> row = LadderSeasonConfig::getVO(season);
    // A season without a configuration has no prompt.
    if (!row) return "";
    const bool isFar = row->endtimestamp() > QMGameEngine::s().serverTime + near;
    return isFar ? lang("ladder_season_starting", nameOf(season))
                 : lang("ladder_season_date", nameOf(season), row->endtime);
}

void LadderFamousView::built() {
    BaseObject::built();
    txtTitle->setText(lang("famous_players"));
    txtRank->setText(lang("rank"));
    txtName->setText(lang("nick_ame"));
    txtScore->setText(lang("jifen"));
    txtPrompt->setText(prompt());
    txtPrompt->setVisible(false);
    uiFamous->setVisible(false);
    btnClose->setLabel(lang("close"));
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_LADDER_FAMOUS_VIEW); };

    uiList->renderHandler = bind(this, &LadderFamousView::onRow);
    uiList->setRenderClass(RenderClass::of<LadderFamousItem>());
    uiList->setLength(0);
    uiList->setSlider(uiSlider);

    uiTitle->selectByClick = true; // not by hovering: the pointer crosses other seasons on its way
    uiTitle->renderHandler = bind(this, &LadderFamousView::onTab);
    uiTitle->selectedHandler = bind(this, &LadderFamousView::onSeason);
    uiTitle->setRenderClass(RenderClass::of<ComplexButton>());
    uiTitle->setSelectable(true);
    // The tabs get their number in setUserData, together with the first ranking.
    uiTitle->setLength(0);
}

// --- The seasons -------------------------------------------------------------------------------------------------

int32_t LadderFamousView::season() const { return uiTitle->selectedIndex() + 1; }

/// Fills a season's tab. That of the chosen season can't be pressed.
void LadderFamousView::onTab(const Ref<ComplexButton>& tab, int index) {
    tab->setLabel(nameOf(index + 1));
    // Set in both cases, so that the tab chosen before can be pressed again when the list is
    // refreshed.
    tab->setInteractiveEnable(index != uiTitle->selectedIndex());
}

void LadderFamousView::onSeason(int index) {
    // A negative index stands for no season, and nothing may be requested for it.
    if (index < 0) return;
    // Draws the tabs again so that the chosen one is locked and the former one released.
    uiTitle->refresh();
    // The event doesn't carry the season; listeners ask season() for it.
    dispatchEvent(make<LadderEvent>(LadderEvent::SEASON_SELECTED));
}

// --- The chosen one ----------------------------------------------------------------------------------------------

void LadderFamousView::setUserData(const Value& ranking) {
    BaseObject::setUserData(ranking);
    // Must be set before the list gets its length, because onRow reads the rows from here.
    places_ = ranking.as<GSnRkR>()->rs;
    uiList->setLength(places_.size());
    uiList->setIndex(0);
    uiFamous->setVisible(!places_.empty());
    txtPrompt->setVisible(places_.empty());
    txtMix->setText(ownPlace());
    // One tab for each season up to the present one: a ladderSeason of 3 gives the indices 0 to 2,
    // which are the seasons 1 to 3.
    uiTitle->setLength(QMGameEngine::s().chaPlayer->ladderSeason);
}

std::string LadderFamousView::ownPlace() const {
    // Without a ranking the prompt is shown instead, so there is no place to report.
    if (places_.empty()) return "";
    for (const Ref<GSnRkIf>& place : places_.items())
        if (place->n == QMGameEngine::s().chaPlayer->name) return lang("myRank0", place->t);
    // The ranking has places, but none under the player's name.
    return lang("no_famous");
}

void LadderFamousView::onRow(const Ref<LadderFamousItem>& row, int index) { row->setUserData(places_.at(index)); }

} // namespace qm
