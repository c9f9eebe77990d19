/*
 * Shows a room's settings in eight drop-down lists and turns the host's picks into requests.
 * `initData` fills the lists and labels from a `RoomSetVO`; the `on...` handlers convert a pick
 * and pass it to `ask`, which only dispatches an event. New settings come in later through
 * `resetView`, which redraws what the changed setting affects. `settings_` and `choices_` describe
 * the same state of the room and are replaced together by `createDatas`, so this has to run before
 * the `show...` methods.
 */
#include "mvc/ui/roominfo/MorvaneRoomSetView.h"

#include "config/getModelName.h"
#include "config/LanManager.h"
#include "mvc/events/RoomSetEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/room/MorvaneRoomView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(MorvaneRoomSetView)

using Texts = RoomChoices::Texts;

namespace {

// These numbers are the type in the event from `ask` and the type that `resetView` takes, so their
// order matters: MAP is 2 and BALANCE is 7.
enum Setting : int32_t { MODE = 1, MAP, RULE, TARGET, BIRTH_TIME, ADD, BALANCE };

/// Returns the pattern with `value` in place of its "#".
std::string filled(std::string pattern, const std::string& value) {
    // Only the first "#" is replaced: "# points" with "50" gives "50 points". A pattern without
    // one comes back unchanged.
    const size_t slot = pattern.find('#');
    return slot == std::string::npos ? pattern : pattern.replace(slot, 1, value);
}

} // namespace

void MorvaneRoomSetView::built() {
    BaseObject::built();
    // `txtRule` isn't among these captions because its text depends on the settings;
    // `showRuleCaption` sets it.
    const std::pair<Ref<TextField>, const char*> captions[] = {
        {txtModel, "game_mode"}, {txtWeapon, "wuqixuanze"}, {txtMap, "zuozhanditu"},          {txtTarget, "win_target"},
        {txtTime, "bothTime"},   {txtAdd, "zenyuan"},       {txtBalance, "zhenyingpingheng"},
    };
    for (const auto& [field, key] : captions) field->setText(lang(key));
    btnTime->setPrefixAndSuffix(text("both_time_pattern", "null"));
    btnModel->selectedHandler = bind(this, &MorvaneRoomSetView::onModel);
    btnWeapon->selectedHandler = bind(this, &MorvaneRoomSetView::onWeapon);
    btnMap->selectedHandler = bind(this, &MorvaneRoomSetView::onMap);
    btnRule->selectedHandler = bind(this, &MorvaneRoomSetView::onRule);
    btnTarget->selectedHandler = bind(this, &MorvaneRoomSetView::onTarget);
    btnTime->selectedHandler = bind(this, &MorvaneRoomSetView::onTime);
    btnAdd->selectedHandler = bind(this, &MorvaneRoomSetView::onAdd);
    btnBalance->selectedHandler = bind(this, &MorvaneRoomSetView::onBalance);
}

// --- What the room is set to -------------------------------------------------------------------------------------

void MorvaneRoomSetView::createDatas(const Ref<RoomSetVO>& roomSetVo, bool isHost) {
    settings_ = roomSetVo;
    isHost_ = isHost;
    // Derived from the settings, which must not be null here. The handlers compare a pick with
    // `choices_` to see whether it differs from the room's present state.
    choices_ = RoomChoices::of(*roomSetVo);
}

void MorvaneRoomSetView::initData(const Ref<RoomSetVO>& roomSetVo, bool isHost) {
    createDatas(roomSetVo, isHost);
    const RoomSetVO& room = *settings_;
    btnModel->setDataProvider(choices_.schemes());
    btnWeapon->setDataProvider(choices_.modes());
    btnMap->setDataProvider(choices_.maps());
    btnRule->setDataProvider(choices_.rules());
    btnTime->setDataProvider(Texts::of(RoomConfig::instance().bothTimes));
    // The order matters: `onAdd` takes index 0 as allowed.
    btnAdd->setDataProvider({text("allow_add"), text("not_allow_add")});
    btnBalance->setDataProvider(choices_.balances());

    btnModel->setLabel(isHost ? RoomSetVO::weaponByModeId(room.modeId) : getModelName(room));
    btnWeapon->setLabel(room.modeName());
    btnMap->setLabel(room.map ? room.map->name : "");
    btnRule->setLabel(room.winRule);
    showTargets();
    showTime();
    showAdd();
    showBalance();
    showRuleCaption();
    openPermission(isHost);
    // Has to follow `openPermission`, which sets the state of `btnTime` too and would enable it
    // again for a host.
    if (room.modeName() == text("shengcun")) btnTime->setDisable(true);
}

std::vector<Ref<DropList2>> MorvaneRoomSetView::lists() const {
    return {btnModel, btnWeapon, btnMap, btnRule, btnTarget, btnTime, btnAdd, btnBalance};
}

/// Turns the lists into plain texts for players who can't choose.
void MorvaneRoomSetView::openPermission(bool isHost) {
    for (const Ref<DropList2>& list : lists()) {
        list->setDisable(!isHost);
        // The child "ground" is optional; a list without it is only disabled.
        if (const auto ground = list->content->child<Sprite>("ground")) ground->setVisible(isHost);
    }
}

void MorvaneRoomSetView::showRuleCaption() {
    txtRule->setText(text(settings_->isSurvive() ? "rule_diff" : "win_rule"));
}

// The pattern and the list of targets both come from `choices_`, so a new mode or rule needs this
// method. For a new target alone, `showTarget` is enough.
void MorvaneRoomSetView::showTargets() {
    btnTarget->setPrefixAndSuffix(choices_.pattern());
    btnTarget->setDataProvider(choices_.targets());
    showTarget();
}
void MorvaneRoomSetView::showTarget() { btnTarget->setLabel(filled(choices_.pattern(), toText(settings_->winTarget))); }
void MorvaneRoomSetView::showTime() { btnTime->setLabel(text("both_time_pattern", toText(settings_->birthTime))); }
void MorvaneRoomSetView::showAdd() { btnAdd->setLabel(text(settings_->isAdd ? "allow_add" : "not_allow_add")); }
void MorvaneRoomSetView::showBalance() {
    // With fewer than two choices there is nothing to tell apart, and the label stays as it was.
    if (choices_.balances().size() > 1)
        btnBalance->setLabel(text(settings_->isBalanceOpen == OPEN_BALANCE_STATUE ? "isbalance" : "notbalance"));
}

// --- Agreed changes ----------------------------------------------------------------------------------------------

void MorvaneRoomSetView::resetView(int32_t type, const Ref<RoomSetVO>& roomSetVo) {
    // Whether the player is host isn't part of the change, so the stored `isHost_` is handed back
    // in.
    createDatas(roomSetVo, isHost_);
    // The background is redrawn only if the present room view is a `MorvaneRoomView`; the panel
    // itself is updated in either case.
    const auto screen = UIManager::instance().roomView.as<MorvaneRoomView>();
    switch (type) {
    case MODE:
        showMode();
        if (screen) screen->showBackground(*settings_);
        break;
    case MAP: btnMap->setLabel(settings_->map ? settings_->map->name : ""); break;
    // Another rule can have other targets, so their list is filled again along with the label.
    case RULE:
        btnRule->setLabel(settings_->winRule);
        showTargets();
        break;
    case TARGET: showTarget(); break;
    case BIRTH_TIME: showTime(); break;
    case ADD: showAdd(); break;
    case BALANCE:
        if (screen) screen->showBackground(*settings_);
        showBalance();
        break;
    }
    // Runs for every type, as a new mode can change the result of `isSurvive`.
    showRuleCaption();
}

// Maps, rules, targets and balance choices are all read anew from `choices_`, so `createDatas`
// must have taken in the new mode before. `btnTime` and `btnAdd` keep their entries.
void MorvaneRoomSetView::showMode() {
    btnMap->setDataProvider(choices_.maps());
    btnMap->setLabel(settings_->map ? settings_->map->name : "");
    btnRule->setDataProvider(choices_.rules());
    btnRule->setLabel(settings_->winRule);
    showTargets();
    btnModel->setLabel(getModelName(*settings_));
    btnWeapon->setDataProvider(choices_.modes());
    btnWeapon->setLabel(settings_->modeName());
    btnBalance->setDataProvider(choices_.balances());
    showBalance();
}

// --- What the host asks for --------------------------------------------------------------------------------------

void MorvaneRoomSetView::ask(int32_t type, int32_t value) {
    dispatchEvent(make<RoomSetEvent>(RoomSetEvent::CHANGE_INFO, true, false, type, value));
}

// Picking a scheme means asking for its first mode. If a scheme holds modes 4 and 9, `ask` gets
// MODE and 4, unless the room already has mode 4. The list of modes is filled at once, before any
// answer, so the host can go on to pick another mode of the scheme.
void MorvaneRoomSetView::onModel() {
    const Ref<SchemamapConfig> scheme = choices_.schemeOf(btnModel->text());
    if (!scheme) return;
    btnWeapon->setDataProvider(Texts::of(scheme->refmap));
    const Ref<ModeConfig> first = RoomChoices::modeOf(scheme, 0);
    if (first && first != choices_.mode) ask(MODE, first->id);
}

// The name is looked up only among the modes of the scheme that `btnModel` shows; a name that
// isn't found there sends nothing.
void MorvaneRoomSetView::onWeapon() {
    if (const auto mode = RoomChoices::modeOf(choices_.schemeOf(btnModel->text()), btnWeapon->text()))
        ask(MODE, mode->id);
}

void MorvaneRoomSetView::onMap() {
    // `takeMap` works on a copy, so `choices_` keeps the room's present map until `resetView`
    // brings the agreed one.
    RoomChoices chosen = choices_;
    chosen.takeMap(btnMap->text());
    if (chosen.map && chosen.map != choices_.map) ask(MAP, chosen.map->id);
}

void MorvaneRoomSetView::onRule() {
    // Picking the present rule again sends nothing.
    if (choices_.rule && btnRule->text() == choices_.rule->ruleName) return;
    ask(RULE, RoomSetVO::winRuleIndex(btnRule->text()));
    btnTarget->setDataProvider(choices_.targets());
}

// The index counts in the list that `showTargets` gave to the button, and the value at that place
// is sent: index 1 of 20, 40, 60 asks for 40.
void MorvaneRoomSetView::onTarget(int index) { ask(TARGET, toInt32(choices_.targets().get(index))); }
void MorvaneRoomSetView::onTime(int index) {
    ask(BIRTH_TIME, toInt32(Texts::of(RoomConfig::instance().bothTimes).get(index)));
}
// The index runs against the value: the first entry, 0, sends 1 and the second sends 0.
void MorvaneRoomSetView::onAdd(int index) { ask(ADD, index == 0 ? 1 : 0); }
void MorvaneRoomSetView::onBalance(int index) { ask(BALANCE, index == 0 ? OPEN_BALANCE_STATUE : CLOSE_BALANCE_STATUE); }

} // namespace qm
