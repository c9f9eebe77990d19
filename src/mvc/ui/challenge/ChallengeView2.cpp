/*
 * Shows the challenge stages as a scrolling list and reports the stage that the player starts.
 * `showList` first copies the player's records into the stage table, then hands the server's
 * entries to the list. A row gets its entry through `setUserData`, looks up the stage by id and
 * draws texts, record and lock from both. Its button sends an event with the stage, which
 * `ChallengeMediator` picks up on the popup.
 */
#include "mvc/ui/challenge/ChallengeView2.h"

#include "config/ChallengeConfig.h"
#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "mvc/events/ChallengeEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/challenge/challengeTimes.h"
#include "mvc/ui/common/faint.h"
#include "mvc/ui/common/places.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMaskButton.h"
#include "uikit/utils/GreyFilter.h"
#include "zgamenet/logicServerData/Challenge.h"

namespace qm {

RECORD_TABLE(ChallengeItem)
RECORD_TABLE(ChallengeView2)

// --- A stage -----------------------------------------------------------------------------------------------------

ChallengeItem::ChallengeItem() : BaseObject("ui.TrainItem", true, true, 2) {}

void ChallengeItem::built() {
    BaseObject::built();
    btnEnter->clickHandler = bind(this, &ChallengeItem::onEnter);
    iconCompleted->setLabel(lang("completed"));
    picMap->fitToBg = true;
}

void ChallengeItem::setUserData(const Value& stage) {
    constexpr int32_t notOpen = 0, completed = 1;
    BaseObject::setUserData(stage);
    // Data of another type gives no entry, which is treated like an unknown stage.
    const Ref<Pss> entry = stage.as<Pss>();
    challenge_ = entry ? ChallengeConfig::s().challenges.getValue(toText(entry->id)) : nullptr;
    setVisible(static_cast<bool>(challenge_)); // stages that the table lacks are hidden
    if (!challenge_) return;

    name = "stage" + toText(entry->id);
    const std::string title = "challenge_";
    if (const Ref<MapConfig>& map = challenge_->map) picMap->setUrl(map->challengeUrl(), map->challengeUrl_backup());
    txtName->setText(text(title + toText(entry->id)));
    txtTarget->setText(text("challenge_missiongoal") + challenge_->targetStr());
    // A stage that isn't open names the one before it: the row of stage 5 uses the title
    // "challenge_4". This relies on ids that follow one another.
    txtDifficulty->setMarkup(entry->op == notOpen
                                 ? text("challenge_stageopenafter", text(title + toText(entry->id - 1)))
                                 : lang("difficultLevel" + toText(challenge_->difficulty)));
    size_t medal = 0;
    // The fields stand for gold, silver and copper, in the order of `times`. A field without a
    // limit is emptied, so no text of an earlier stage stays in the row.
    for (const Ref<TextField>& field : {txtRecord0, txtRecord1, txtRecord2}) {
        field->setText(medal < challenge_->times.size() ? challengeTime(toInt32(challenge_->times[medal])) : "");
        ++medal;
    }
    showRecord(entry->rd);
    iconCompleted->setVisible(entry->cp == completed);
    // Completed stages are locked just like those that aren't open yet. A stage with a record that
    // isn't marked completed can still be played.
    lock(entry->cp == completed || entry->op == notOpen);
}

// Reads `challenge_`, so `setUserData` must have found the stage before. A record of 0 means that
// the player has none, which changes the button's label and shows "wu" for the time.
void ChallengeItem::showRecord(int32_t seconds) {
    btnEnter->setLabel(lang(seconds != 0 ? "againTrain" : "startTrain"));
    txtCurRecord->setText(text("challenge_playerrecord") + (seconds != 0 ? challengeTime(seconds) : text("wu")));
    // Empty for a record of 0 and for one slower than the last limit; the mark is then hidden.
    const std::optional<size_t> medal = medalOf(*challenge_, seconds);
    check->setVisible(medal.has_value());
    // Moves the mark to the column of the best medal earned. With limits of 60, 90 and 120, a
    // record of 75 gives index 1 and the position of `txtRecord1`. Only x changes, the height
    // stays as in the skin.
    if (medal) check->setX((*medal == 0 ? txtRecord0 : *medal == 1 ? txtRecord1 : txtRecord2)->x());
}

// Sets each property in both directions, so a row that was locked for one stage is fully restored
// when it gets another.
void ChallengeItem::lock(bool on) {
    if (on) itemC->setFilters({GREY_FILTER});
    else itemC->setFilters({});
    btnEnter->setAlpha(on ? FAINT : 1);
    setInteractiveEnable(!on);
    bg0->setVisible(!on);
    bg1->setVisible(on);
}

// The event is dispatched on the row but listened for on the popup, so it has to bubble.
void ChallengeItem::onEnter() {
    dispatchEvent(make<ChallengeEvent>(ChallengeEvent::START_CHALLENGE, true, false, challenge_));
}

// --- The popup ---------------------------------------------------------------------------------------------------

double ChallengeView2::height() const { return 577 * places::SCALE * scaleY(); }

void ChallengeView2::built() {
    BaseObject::built();
    btnTitle->setLabel(lang("trainTitle"));
    // The title is a button that serves only as a caption.
    btnTitle->setInteractiveEnable(false);
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_CHALLENGE_VIEW); };
    // Before scaling, the list is 518 high and a row 160, so three rows and part of a fourth fit.
    constexpr double width = 666 * places::SCALE, height = 518 * places::SCALE, stage = 160 * places::SCALE;
    list->setRender(RenderClass::of<ChallengeItem>(), 1, Rect{0, 0, width, height}, toInt32(width), toInt32(stage));
    list->setEnableMouseWheel(true);
}

void ChallengeView2::showList(const ChlgStaR& result) {
    // The record goes into the table's own stage object, because the result popup reads `rd` from
    // the stage it is given. Entries that the table lacks are skipped here and hidden by their
    // rows.
    for (const Ref<Pss>& stage : result.pss.items())
        if (const Ref<ChallengeLevel> challenge = ChallengeConfig::s().challenges.getValue(toText(stage->id)))
            challenge->rd = stage->rd;
    list->setUserData(result.pss);
}

} // namespace qm
