/*
 * Ties the competitions' screen to its two popups. The panels report clicks as UI_RACE events,
 * which either set the grade shown in the room panel or open the application popup. That popup's
 * buttons lead back here: applying sends APPLY_RACE and closes it, while converting opens the
 * reward popup. Both popups go through UIManager, so destroy() has to close them itself.
 */
#include "mvc/ui/race/RaceView.h"

#include "config/LanManager.h"
#include "config/race/RaceInfoConfig.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/race/RaceApplyDetailPanel.h"
#include "mvc/ui/race/RaceApplyView.h"
#include "mvc/ui/race/RaceCenterPanel.h"
#include "mvc/ui/race/RaceInfoPanel.h"
#include "mvc/ui/race/RaceRewardView.h"
#include "mvc/ui/race/RaceRoomPanel.h"
#include "mvc/ui/UIManager.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

RECORD_TABLE(RaceView)

void RaceView::built() {
    BaseObject::built();
    setPosition(places::FULL.x, places::FULL.y);
    btnReward->setLabel(lang("exchange_btn"));
    btnReward->clickHandler = bind(this, &RaceView::openRewardView);
    addEventListener(RaceEvent::UI_RACE, bind(this, &RaceView::onChoice));
}

void RaceView::destroy() {
    closeApplyView();
    closeRewardView();
    removeEventListener(RaceEvent::UI_RACE, bind(this, &RaceView::onChoice));
    BaseObject::destroy();
}

// The event's `id` has two meanings: a grade for SELECT_MODE, and a competition for every other
// type, in which case `state` comes with it.
void RaceView::onChoice(RaceEvent& event) {
    const int32_t id = event.userData["id"].toInt32();
    if (event.userData["type"].toText() == RaceEvent::SELECT_MODE) racePanel->roomPanel->setRaceMode(id);
    else openApplyView(id, event.userData["state"]);
}

// --- Popups ------------------------------------------------------------------------------------------------------

void RaceView::openApplyView(int32_t race, const Value& state) {
    if (!applyView) applyView = make<RaceApplyView>();
    applyView->name = "applyView"; // so that UI test scripts find this popup
    applyView->setModeId(race, state.as<CmpDt>());
    applyView->btnClose->clickHandler = bind(this, &RaceView::closeApplyView);
    applyView->btnLeave->clickHandler = bind(this, &RaceView::closeApplyView);
    applyView->btnApply->clickHandler = bind(this, &RaceView::onApply);
    applyView->btnConvert->clickHandler = bind(this, &RaceView::openRewardView);
    UIManager::instance().addPopup(applyView);
}

// The event must go out before the popup closes, because the competition is read from the popup's
// own detail panel. Without a competition nothing is sent, but the popup still closes.
void RaceView::onApply() {
    if (const Ref<RaceInfoVO>& race = applyView->detailPanel->raceVO)
        dispatchEvent(make<RaceEvent>(RaceEvent::APPLY_RACE, Value::record({{"id", race->id}}), false));
    closeApplyView();
}

void RaceView::openRewardView() {
    if (!rewardView) rewardView = make<RaceRewardView>();
    rewardView->name = "rewardView";
    rewardView->btnClose->clickHandler = bind(this, &RaceView::closeRewardView);
    UIManager::instance().addPopup(rewardView);
}

void RaceView::closeApplyView() { UIManager::instance().closePopup(applyView); }
void RaceView::closeRewardView() { UIManager::instance().closePopup(rewardView); }

} // namespace qm
