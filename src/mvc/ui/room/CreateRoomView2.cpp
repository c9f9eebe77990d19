/*
 * Lets the player choose a new room's settings and gathers them in one `RoomSetVO`. `choices_`
 * holds the current scheme, mode and map and supplies the entries that go with them. A handler
 * passes it the chosen text, refills the lists that depend on that choice, and then calls
 * `setDatas()`, which copies the state of the controls into the record. The confirm button sends
 * the record to the view's owner.
 */
#include "mvc/ui/room/CreateRoomView2.h"

#include "config/LanManager.h"
#include "config/ShieldConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/CreateRoomEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(CreateRoomView2)

void CreateRoomView2::built() {
    BaseObject::built();
    txtTitleT->setText(text("create_room"));
    const std::pair<Ref<TextField>, const char*> captions[] = {
        {txtNameT, "room_name"},    {txtPwdT, "roomPsw"},        {txtModelT, "game_mode"},
        {txtWeaponT, "wuqixuanze"}, {txtMapT, "zuozhanditu"},    {txtPeopleT, "battlePlayer"},
        {txtRuleT, "win_rule"},     {txtTargetOT, "win_target"}, {txtBalanceT, "zhenyingpingheng"},
    };
    for (const auto& [field, key] : captions) field->setText(lang(key));
    btnOk->setLabel(lang("confirm"));
    btnCancel->setLabel(lang("cancel0"));

    constexpr int nameLength = 26;
    txtName->setMaxChars(nameLength);
    txtName->setText(text("room_default_name"));
    txtName->setSelection({0, txtName->length()}); // selected, so that typing replaces it
    txtPwd->setMaxChars(PASSWORD_LENGTH);
    txtPwd->setPassword(true);
    map->fitToBg = true;

    // Has to exist before `setDatas()` runs below, which dereferences it.
    settings_ = make<RoomSetVO>();
    dropPeople->setPrefixAndSuffix(text("max_players", "null"));
    dropModel->setDataProvider(choices_.schemes());
    if (choices_.scheme) dropModel->setLabel(choices_.scheme->key);
    dropWeapon->setDataProvider(choices_.modes());
    dropBalance->setDataProvider(choices_.balances());
    showMode();
    setDatas();

    // The handlers are connected after the first filling, so that they don't run while some lists
    // are still empty.
    dropModel->selectedHandler = bind(this, &CreateRoomView2::onModel);
    dropWeapon->selectedHandler = bind(this, &CreateRoomView2::onWeapon);
    dropMap->selectedHandler = bind(this, &CreateRoomView2::onMap);
    dropRule->selectedHandler = bind(this, &CreateRoomView2::onRule);
    // No other list depends on these three, so a new choice only has to reach the record.
    for (const auto& list : {dropPeople, dropTargetO, dropBalance})
        list->selectedHandler = bind(this, &CreateRoomView2::setDatas);
    txtName->addEventListener("change", bind(this, &CreateRoomView2::changeHandler));
    btnOk->clickHandler = bind(this, &CreateRoomView2::onOk);
    btnCancel->clickHandler = bind(this, &CreateRoomView2::onCancel);
}

TypingPopup::Typing CreateRoomView2::typing() const { return {txtName, btnOk}; }

// --- Choices -----------------------------------------------------------------------------------------------------

void CreateRoomView2::onModel() {
    // Choosing the current scheme again refills nothing. After a real change `takeScheme()` comes
    // first, because the lists below are filled from what it leaves in `choices_`.
    if (choices_.scheme && dropModel->text() != choices_.scheme->key) {
        choices_.takeScheme(dropModel->text());
        dropBalance->setDataProvider(choices_.balances());
        dropWeapon->setDataProvider(choices_.modes());
        showMode();
    }
    setDatas();
}

void CreateRoomView2::onWeapon() {
    if (choices_.mode && dropWeapon->text() != choices_.mode->name) {
        choices_.takeMode(dropWeapon->text());
        showMode();
    }
    setDatas();
}

void CreateRoomView2::onMap() {
    choices_.takeMap(dropMap->text());
    showMap();
    setDatas();
}

void CreateRoomView2::onRule() {
    // The rule decides only the targets and the pattern they are shown in, so the maps and player
    // numbers aren't refilled.
    choices_.takeRule(dropRule->text());
    showTargets();
    setDatas();
}

void CreateRoomView2::showMode() {
    dropMap->setDataProvider(choices_.maps());
    dropRule->setDataProvider(choices_.rules());
    dropPeople->setDataProvider(choices_.playerNums());
    showTargets();
    showMap();
}

void CreateRoomView2::showTargets() {
    dropTargetO->setPrefixAndSuffix(choices_.pattern());
    dropTargetO->setDataProvider(choices_.targets());
}

void CreateRoomView2::showMap() {
    // Without a map the picture stays as it was.
    if (choices_.map) map->setUrl(choices_.map->smallUrl(), choices_.map->smallUrl_backup());
}

// --- The record --------------------------------------------------------------------------------------------------

void CreateRoomView2::setDatas() {
    // Writes into the same record each time. Player number and target are looked up by index, so
    // the lists must have been filled from the present `choices_`: index 2 in `dropPeople`, for
    // example, takes the third entry of `playerNums()`.
    const RoomConfig& config = RoomConfig::instance();
    RoomSetVO& room = *settings_;
    room.birthTime = config.bothTimes.empty() ? 0 : toInt32(config.bothTimes.front());
    room.invincibleTime = static_cast<int32_t>(config.invincibleTime);
    room.map = choices_.map;
    if (choices_.mode) {
        room.modeId = choices_.mode->id;
        room.setModeName(choices_.mode->name);
    }
    room.playerNum = toInt32(choices_.playerNums().get(dropPeople->index()));
    room.winRule = dropRule->text();
    // Only the first entry turns balancing on. Index 1, for example, gives `CLOSE_BALANCE_STATUE`,
    // which is 0.
    room.isBalanceOpen = dropBalance->index() == 0 ? OPEN_BALANCE_STATUE : CLOSE_BALANCE_STATUE;
    const int target = dropTargetO->index();
    // A time of 0 isn't written; the record then keeps the `totalTime` it has.
    if (const uint32_t time = choices_.totalTime(target)) room.totalTime = time;
    room.winTarget = toUint32(choices_.targets().get(target));
    room.roomName = txtName->text();
    room.pwd = txtPwd->text();
    room.ownerName = QMGameEngine::s().chaPlayer->name;
    room.isAdd = true;
    // The owner counts as the first player.
    room.currentPlayerNum = 1;
    constexpr int32_t waiting = 1;
    room.roomState = waiting;
}

void CreateRoomView2::changeHandler() {
    const std::string typed = txtName->text(), allowed = ShieldConfig::replace(typed);
    if (allowed != typed) txtName->setText(allowed); // only if changed, because setting the text moves the caret
}

void CreateRoomView2::onOk() {
    // Typing a name or password doesn't call `setDatas()`, so the record has to be brought up to
    // date before it is sent.
    setDatas();
    dispatchEvent(make<CreateRoomEvent>(CreateRoomEvent::CREATE_CLICK, settings_));
}
void CreateRoomView2::onCancel() { dispatchEvent(make<CreateRoomEvent>(CreateRoomEvent::CANCEL_CLICK, nullptr)); }

void CreateRoomView2::destroy() {
    // The removal finds the listener only because `bind()` with the same object and method counts
    // as equal to the one made in `built()`.
    txtName->removeEventListener("change", bind(this, &CreateRoomView2::changeHandler));
    BaseObject::destroy();
}

} // namespace qm
