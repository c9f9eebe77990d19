/*
 * Shows the player's own points and, below tabs, the prizes they can buy. `built` sets up the list
 * and the tabs; choosing a tab runs `onTab`, which hands that tab's prizes to the list, where a
 * `RaceRewardItem` draws each. `updataSelfInfos` can be called again whenever the points change.
 */
#include "mvc/ui/race/RaceRewardView.h"

#include "config/LanManager.h"
#include "config/race/RaceRewardConfig.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/race/RaceRewardItem.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

RECORD_TABLE(RaceRewardView)

void RaceRewardView::built() {
    using places::SCALE;
    constexpr double top = 5 * SCALE, width = 420 * SCALE, height = 405 * SCALE, cellWidth = 207 * SCALE,
                     cellHeight = 135 * SCALE, tabHeight = 40 * SCALE;
    constexpr int columns = 2;
    BaseObject::built();
    txtTitle->setText(lang("race_jpdh"));
    txtPrompt->setText(lang("race_jpdh_clear"));
    txtGloryTitle->setText(lang("race_ry") + ":");
    txtMedalTitle->setText(lang("race_jp") + ":");
    txtScoreTitle->setText(lang("race_dsf") + ":");
    updataSelfInfos();

    list->setRender(RenderClass::of<RaceRewardItem>(), columns, Rect{0, top, width, height}, toInt32(cellWidth),
                    toInt32(cellHeight));
    list->setEnableMouseWheel(true);

    std::vector<std::string> labels;
    for (int i = 0; i < 5; ++i) labels.push_back(lang("race_jpdh_tab" + toText(i)));
    uiTab->setLabels(labels);
    // The tab component may have more buttons than there are labels; the spare ones are hidden.
    for (size_t i = labels.size(); i < uiTab->btnArr().size(); ++i) uiTab->btnArr()[i]->setVisible(false);
    // Five labels give 5 * 40 + 5 = 205, times `SCALE`.
    tabBg->setHeight(static_cast<double>(labels.size()) * tabHeight + top);
    // The handler is set before the index, so that choosing the first tab can reach `onTab`, which
    // fills the list.
    uiTab->selectedHandler = bind(this, &RaceRewardView::onTab);
    uiTab->setIndex(0);
}

void RaceRewardView::updataSelfInfos() {
    const Ref<GPCIRe>& own = RaceProxy::s().self;
    // Until the player's data is there, the values keep what they show.
    if (!own) return;
    txtGloryValue->setText(toText(own->s));
    txtMedalValue->setText(toText(own->md));
    txtScoreValue->setText(toText(own->m));
}

/// Lists the tab's prizes. If they don't fill a page, empty places follow.
void RaceRewardView::onTab(int index) {
    // Three rows of two columns: 3 * 135 is the list's height of 405.
    constexpr size_t page = 6;
    std::vector<Value> prizes;
    // Tabs count from 0, categories from 1.
    for (const Ref<RaceRewardVO>& prize : RaceRewardConfig::rowsWith(&RaceRewardVO::catogory, index + 1))
        prizes.emplace_back(prize);
    // Four prizes become six entries, the last two null, which the items show as locked; eight
    // prizes stay eight.
    prizes.resize(std::max(prizes.size(), page));
    list->setUserData(Value::list(std::move(prizes)));
    list->setPosition(0);
}

} // namespace qm
