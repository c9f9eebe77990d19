/*
 * Fills the side of the screen that tells about the player's own record and about the competitions
 * in general. The notice and the list of the best players get fixed texts in `built()`. The own
 * record starts with zeros there and is redrawn by `setUserData()`, which derives the level, its
 * bar and the rank picture from the experience alone.
 */
#include "mvc/ui/race/RaceInfoPanel.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/common/uiPicture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextMask.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

RECORD_TABLE(RaceSlefPanel)
RECORD_TABLE(RaceNoticePanel)
RECORD_TABLE(RaceTopItem)
RECORD_TABLE(RaceTopPanel)
RECORD_TABLE(RaceInfoPanel)

static std::string title(std::string_view key) { return lang(key) + "："; }

// --- The own record ----------------------------------------------------------------------------------------------

void RaceSlefPanel::built() {
    constexpr double barLength = 42 * places::SCALE;
    BaseObject::built();
    txtTitle->setText(lang("race_grxx"));
    txtNickName->setText(title("nick_ame"));
    txtMilitaryRank->setText(title("levelTitle"));
    txtLevelTitle->setText(title("race_dj"));
    txtScoreTitle->setText(title("race_dsf"));
    txtMedalTitle->setText(title("race_jp"));
    txtGloryTitle->setText(title("race_ry"));
    for (const Ref<TextField>& value : {txtLevelValue, txtScoreValue, txtMedalValue, txtGloryValue})
        value->setText("0");
    for (const Ref<Progress>& bar : {levelBar, scoreBar, medalBar, gloryBar}) {
        bar->setProgress(Progress::MODE_WIDTH, 0, barLength);
        bar->setPercent(0);
    }
    imgRank->fitToBg = imgRank->keepScale = true;
}

/// Returns how much of the level the experience has filled, from 0 to 1.
static double shareOfLevel(int32_t level, int32_t experience) {
    // `upExp(level)` is used as the experience at which a level ends, so a level begins where the
    // one before it ends, and level 1 begins at 0. If level 4 ends at 1000 and level 5 at 1500, an
    // experience of 1200 at level 5 gives 200 / 500 = 0.4.
    const int32_t begin = level > 1 ? LevelConfig::upExp(level - 1) : 0;
    const int32_t length = LevelConfig::upExp(level) - begin;
    // A level without length counts as full, which also avoids a division by zero.
    return length > 0 ? std::clamp(static_cast<double>(experience - begin) / length, 0.0, 1.0) : 1;
}

void RaceSlefPanel::setUserData(const Value& data) {
    constexpr double most = 99'999;
    BaseObject::setUserData(data);
    const Ref<GPCIRe> record = data.as<GPCIRe>();
    // Without a record the texts and bars keep what they showed.
    if (!record) return;
    const int32_t level = LevelInfo::getLevelFromExp(record->e);
    txtNickName->setText(title("nick_ame") + record->n);
    txtMilitaryRank->setText(title("levelTitle") + text("lvl_" + toText(level)));
    txtLevelValue->setText(toText(level));
    levelBar->setPercent(shareOfLevel(level, record->e));
    const struct {
        const Ref<TextField>& text;
        const Ref<Progress>& bar;
        int32_t points;
    } rows[] = {{txtScoreValue, scoreBar, record->m},
                {txtMedalValue, medalBar, record->md},
                {txtGloryValue, gloryBar, record->s}};
    // Inside this loop `text` is the field and hides the function `text()` that is used above.
    for (const auto& [text, bar, points] : rows) {
        text->setText(toText(points));
        // The number is written in full, but the bar is full from 99,999 on; 25,000 points fill
        // about a quarter.
        bar->setPercent(std::min(points / most, 1.0));
    }
    // Takes away the former rank's picture before the new one is added.
    imgRank->clear();
    imgRank->addBmp(uiPicture("ui.level.big." + LevelInfo::getRank(level)));
}

// --- What is the same for all ------------------------------------------------------------------------------------

void RaceNoticePanel::built() {
    BaseObject::built();
    txtTitle->setText(lang("race_bstg"));
    txtContent->setText(lang("race_bisaitonggao"));
}

void RaceTopItem::built() {
    BaseObject::built();
    txtZone->setText(lang("race_hasnottop_tip"));
}
void RaceTopPanel::built() {
    BaseObject::built();
    txtTitle->setText(lang("race_wzb"));
}

} // namespace qm
