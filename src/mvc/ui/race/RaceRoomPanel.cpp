/*
 * Lists today's coming competitions in groups that a click opens and closes. `choose` filters the
 * configuration into `shown_`, `arrange` turns that into the headings and details of `rows_`,
 * using `open_` and `states_`, and `render` tells the list how many rows there are; `onRow` fills
 * each of them. Whoever changes one of these fields must run the later steps again, in this order.
 * A timer repeats the choice, because competitions drop out as they begin.
 */
#include "mvc/ui/race/RaceRoomPanel.h"

#include "config/LanManager.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceModeConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Timer.h"
#include "platform/services/Calendar.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Competition.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(RaceRoomItem)
RECORD_TABLE(RaceRoomPanel)

// --- A row -------------------------------------------------------------------------------------------------------

void RaceRoomItem::built() {
    BaseObject::built();
    handCursor = true;
    itemBg->setVisible(false);
    addEventListener("click", bind(this, &RaceRoomItem::onClick));
}

// Must come before `setUserData` and `setState`, which both choose texts and colours by `flag_`.
void RaceRoomItem::setFlag(int32_t flag, bool isOpen) {
    constexpr int closed = 1, open = 2;
    flag_ = flag;
    uiArrow->setVisible(flag == HEAD);
    uiArrow->show(isOpen ? open : closed);
}

void RaceRoomItem::setUserData(const Value& race) {
    BaseObject::setUserData(race);
    race_ = race.as<RaceInfoVO>();
    txtRoomName->setText(flag_ == HEAD ? race_->mc : "    " + lang("race_kssj"));
    // Keeps what follows the last space: "1 18:30" becomes "18:30", and a text without a space
    // stays whole.
    txtBeginTime->setText(split(race_->sjfwArray().get(0), " ").back());
    // Clears what a former competition left in the row, until the caller passes the state of this
    // one.
    setState({});
}

/// Shows the competition's state. If the player has registered for it, the whole row has other colours.
void RaceRoomItem::setState(const Ref<CmpDt>& state) {
    constexpr uint32_t registeredColour = 0x671D1E, detailColour = 0xFFFFFF;
    constexpr int registeredGround = 3; // frame of `uiGround`; the first two are those of `HEAD` and `DETAIL`
    state_ = state;
    const bool isRegistered = state && state->ir;
    const Ref<RaceModeVO> mode = RaceModeConfig::getVO(race_->fj);
    const uint32_t ownColour = flag_ == HEAD && mode ? mode->color : detailColour;
    for (const Ref<TextField>& text : {txtRoomName, txtBeginTime, txtApplyNum, txtStatus})
        text->setColour(isRegistered ? registeredColour : ownColour);
    uiGround->show(isRegistered ? registeredGround : flag_);
    txtApplyNum->setText(state ? toText(state->rn) : "");
    // Being full comes before being registered: with a limit of 48 and 48 players, a registered
    // player also sees "race_rsym", though in the colours of a registered row.
    txtStatus->setText(lang(state && state->rn >= race_->rssx ? "race_rsym" : isRegistered ? "race_ybm" : "race_cj"));
}

// Needs a state, which the caller checks. It changes just the data; the panel has to render the
// rows afterwards.
void RaceRoomItem::onApplySuccess() {
    ++state_->rn;
    state_->ir = true;
}

void RaceRoomItem::setSelected(bool on) {
    selected_ = on;
    // A heading can be selected in the list but doesn't show it.
    itemBg->setVisible(on && flag_ == DETAIL);
}

void RaceRoomItem::onClick() {
    if (flag_ == HEAD) {
        // Sends a competition's id instead of the group; `RaceRoomPanel::onGroup` finds the group
        // from it.
        dispatchEvent(make<RaceEvent>(RaceEvent::CTRL_LIST, Value::record({{"id", race_->id}})));
    } else if (state_ && state_->ia) {
        const Value choice =
            Value::record({{"type", RaceEvent::CLICK_ROOM_ITEM}, {"id", race_->id}, {"state", state_}});
        dispatchEvent(make<RaceEvent>(RaceEvent::UI_RACE, choice));
    } else {
        showToast("race_apply_error_tip1");
    }
}

// --- The list ----------------------------------------------------------------------------------------------------

void RaceRoomPanel::built() {
    constexpr double refreshEvery = 10'000; // ms
    BaseObject::built();
    txtEmpty->setText(lang("race_list_empty"));
    list->selectByClick = true;
    list->selectedHandler = [](int) {}; // rows send their own events
    list->renderHandler = bind(this, &RaceRoomPanel::onRow);
    list->setRenderClass(RenderClass::of<RaceRoomItem>());
    list->setSelectable(true);
    list->setSlider(slider);
    addEventListener(RaceEvent::CTRL_LIST, bind(this, &RaceRoomPanel::onGroup));
    // Mode 0 stands for all modes. This first call fills the list, as the timer's first tick comes
    // later.
    setRaceMode(0);
    timer_ = make<Timer>(refreshEvery);
    timer_->addEventListener(Timer::TIMER, bind(this, &RaceRoomPanel::onTick));
    timer_->start();
}

void RaceRoomPanel::destroy() {
    // The timer's handler is bound to this panel, so it must not tick after the panel is gone.
    timer_->stop();
    BaseObject::destroy();
}

void RaceRoomPanel::setRoomState(const List<Ref<CmpDt>>& states) {
    states_ = states;
    // Goes through `setRaceMode` with the same mode: the list keeps its index, but all open groups
    // close.
    setRaceMode(mode_);
}

void RaceRoomPanel::setRaceMode(int32_t id) {
    if (mode_ != id) list->setIndex(0);
    mode_ = id;
    open_.clear();
    choose();
    arrange();
    render();
}

void RaceRoomPanel::onApplySuccess(int32_t id) {
    for (const Ref<BaseObject>& item : list->items) {
        const auto row = item.as<RaceRoomItem>();
        if (!row->state() || row->state()->cID != id) continue;
        row->onApplySuccess(); // once is enough: all rows that show this competition share its `CmpDt`
        break;
    }
    // A heading shows the competition the player has registered for, so the rows have to be
    // arranged again, not just redrawn.
    arrange();
    render();
}

bool RaceRoomPanel::inShow(int32_t id) const {
    return std::ranges::any_of(shown_, [&](const Ref<RaceInfoVO>& race) { return race->id == id; });
}

// Competitions with the same `fj` and `fjlx` form a group. This pair is also the key in `open_`.
static std::pair<int32_t, int32_t> groupOf(const RaceInfoVO& race) { return {race.fj, race.fjlx}; }

/// Whether to list the competition: it takes place today, hasn't begun yet, and is among the next three of its group.
bool RaceRoomPanel::isListed(const RaceInfoVO& race) const {
    constexpr int most = 3;
    const double now = QMGameEngine::getServerTime();
    const Calendar time = Calendar::local(now);
    // Both sides are milliseconds since local midnight: 18:30 is 66,600 seconds, or 66,600,000. A
    // competition that begins in this very second is already left out.
    if (race.bgTime() <= (time.hour * 3600.0 + time.minute * 60.0 + time.second) * 1000) return false;
    const std::string from = race.hdsxArray().get(0), to = race.hdsxArray().get(1);
    // A "0" at either end means that the competition isn't bound to certain days.
    const bool hasDays = from != "0" && to != "0";
    if (hasDays && (now < DateUtil::str2Time(from) || now > DateUtil::str2Time(to))) return false;
    // Counts what `choose` has already taken into `shown_`, so the answer depends on being asked
    // in order of time.
    return std::ranges::count_if(shown_, [&](const auto& other) { return groupOf(*other) == groupOf(race); }) < most;
}

void RaceRoomPanel::choose() {
    shown_.clear();
    for (const Ref<RaceModeVO>& mode : RaceModeConfig::rows()) {
        if (mode_ != 0 && mode->id != mode_) continue;
        Races races = RaceInfoConfig::rowsWith(&RaceInfoVO::fj, mode->id);
        // `isListed` takes the first three of a group, so the earliest must come first. At 11:00,
        // beginnings at 10:00, 12:00, 14:00, 16:00 and 18:00 give 12:00, 14:00 and 16:00. Equal
        // times keep the configuration's order.
        std::ranges::stable_sort(races, {}, [](const Ref<RaceInfoVO>& race) { return race->bgTime(); });
        for (const Ref<RaceInfoVO>& race : races)
            if (isListed(*race)) shown_.push_back(race);
    }
}

// Returns null for a competition without a state; its row then has no number of players and can't
// be entered.
Ref<CmpDt> RaceRoomPanel::stateOf(int32_t race) const {
    for (const Ref<CmpDt>& state : states_.items())
        if (state->cID == race) return state;
    return {};
}

/// Arranges the rows in groups. A group's heading shows the competition for which the player has registered, else the
/// group's next competition.
void RaceRoomPanel::arrange() {
    // Groups keep the order in which their first competition appears in `shown_`, and competitions
    // stay sorted by time within them, so `front` is the next one.
    std::vector<Races> groups;
    for (const Ref<RaceInfoVO>& race : shown_) {
        const auto group =
            std::ranges::find_if(groups, [&](const Races& races) { return groupOf(*races.front()) == groupOf(*race); });
        if (group == groups.end()) groups.push_back({race});
        else group->push_back(race);
    }
    rows_.clear();
    for (const Races& races : groups) {
        const auto registered = std::ranges::find_if(races, [this](const Ref<RaceInfoVO>& race) {
            const Ref<CmpDt> state = stateOf(race->id);
            return state && state->ir;
        });
        const bool isOpen = open_.contains(groupOf(*races.front()));
        // A closed group takes one row. An open one with three competitions takes four, since the
        // competition in the heading is repeated among the details.
        rows_.push_back({registered == races.end() ? races.front() : *registered, RaceRoomItem::HEAD, isOpen});
        if (!isOpen) continue;
        for (const Ref<RaceInfoVO>& race : races) rows_.push_back({race, RaceRoomItem::DETAIL, false});
    }
}

void RaceRoomPanel::render() {
    // The rows may have moved, so a mark kept by index could end up on another competition.
    list->markIndex(-1);
    list->setLength(static_cast<int>(rows_.size()));
    txtEmpty->setVisible(rows_.empty() && !states_.none());
}

void RaceRoomPanel::onRow(const Ref<RaceRoomItem>& item, int index) {
    const Row& row = rows_[static_cast<size_t>(index)];
    // The flag goes first because the next two calls read it, and the state last because
    // `setUserData` resets it.
    item->setFlag(row.flag, row.isOpen);
    item->setUserData(row.race);
    item->setState(stateOf(row.race->id));
}

void RaceRoomPanel::onGroup(RaceEvent& event) {
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(event.userData["id"].toInt32());
    if (!race) return;
    const auto group = groupOf(*race);
    // Switches the group: `erase` returns 0 if it was closed, and then it is opened.
    if (open_.erase(group) == 0) open_.insert(group);
    arrange();
    render();
}

/// Removes competitions that have begun from the list.
void RaceRoomPanel::onTick() {
    const Races before = shown_;
    choose();
    // `choose` has already replaced `shown_`, hence the copy. If nothing has dropped out or moved
    // up, the rows and the list's mark stay untouched. Open groups stay open in either case,
    // unlike after `setRaceMode`.
    if (shown_ == before) return;
    arrange();
    render();
}

} // namespace qm
