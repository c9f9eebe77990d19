/*
 * Lets the player choose a grade of competitions and lists the players in the hall. A choice isn't
 * applied here: `onMode()` and `onAll()` both end in `choose()`, which sends the grade's id in an
 * event, with 0 for all grades. The button for all grades and the list exclude each other, so each
 * handler clears the other's mark. The hall works the other way round: its players arrive as user
 * data, and the list has `onRow()` fill its rows.
 */
#include "mvc/ui/race/RaceCenterPanel.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/race/RaceModeConfig.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/ui/race/RaceRoomPanel.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextMask.h"
#include "zgamenet/logicServerData/Friend.h"

namespace qm {

RECORD_TABLE(RaceSelectModePanel)
RECORD_TABLE(RaceHallItem)
RECORD_TABLE(RaceHallPanel)
RECORD_TABLE(RaceCenterPanel)

// --- Grades ------------------------------------------------------------------------------------------------------

void RaceSelectModeItem::setSelected(bool on) {
    TextButton::setSelected(on);
    // A second click on the chosen grade would only send the same choice again.
    setInteractiveEnable(!on);
}

void RaceSelectModePanel::built() {
    BaseObject::built();
    btnAllMode->setLabel(lang("race_qbbs"));
    btnAllMode->clickHandler = bind(this, &RaceSelectModePanel::onAll);
    btnAllMode->setSelected(true);

    list->selectByClick = true; // otherwise hovering would choose each grade that the pointer crosses
    list->selectedHandler = bind(this, &RaceSelectModePanel::onMode);
    list->renderHandler = [](const Ref<BaseObject>& row, int index) {
        row.as<RaceSelectModeItem>()->setLabel(
            lang("race_" + RaceModeConfig::rows()[static_cast<size_t>(index)]->name));
    };
    list->setRenderClass(RenderClass::of<RaceSelectModeItem>());
    list->setSelectable(true);
    // Starts without a marked row, to agree with the selected button for all grades.
    list->markIndex(-1);
    list->setLength(static_cast<int>(RaceModeConfig::rows().size()));
}

void RaceSelectModePanel::onMode(int index) {
    const auto modes = RaceModeConfig::rows();
    // Also covers -1, the mark for no grade, so that it isn't sent as a choice.
    if (index < 0 || index >= std::ssize(modes)) return;
    btnAllMode->setSelected(false);
    // The row number isn't the id: row 2 sends the id of the third grade in the configuration.
    choose(modes[static_cast<size_t>(index)]->id);
}

void RaceSelectModePanel::onAll() {
    btnAllMode->setSelected(true);
    list->markIndex(-1);
    choose(0);
}

void RaceSelectModePanel::choose(int32_t mode) {
    dispatchEvent(make<RaceEvent>(RaceEvent::UI_RACE, Value::record({{"type", RaceEvent::SELECT_MODE}, {"id", mode}})));
}

// --- The hall ----------------------------------------------------------------------------------------------------

void RaceHallItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<PlayerBroadcastInfo> player = data.as<PlayerBroadcastInfo>();
    txtNickName->setText(player->n);
    txtMilitaryRank->setText(text("lvl_" + toText(LevelInfo::getLevelFromExp(player->l))));
}

void RaceHallPanel::built() {
    BaseObject::built();
    txtTitle->setText(lang("hall"));
    txtEmpty->setText(lang("race_hall_empty"));
    txtEmpty->setVisible(false);
    list->renderHandler = bind(this, &RaceHallPanel::onRow);
    list->setRenderClass(RenderClass::of<RaceHallItem>());
    list->setLength(0);
    list->setSlider(slider);
}

void RaceHallPanel::setUserData(const Value& players) {
    // Stored before the list gets its length, because `onRow()` reads the players from the user
    // data.
    BaseObject::setUserData(players);
    const int32_t count = players.as<PlayerBroadcastRe>()->pis.size();
    list->setLength(count);
    txtEmpty->setVisible(count == 0);
}

void RaceHallPanel::onRow(const Ref<RaceHallItem>& row, int index) {
    row->setUserData(userData().as<PlayerBroadcastRe>()->pis.at(index));
}

} // namespace qm
