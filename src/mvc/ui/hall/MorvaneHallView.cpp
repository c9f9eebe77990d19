#include "mvc/ui/hall/MorvaneHallView.h"

#include "config/LanManager.h"
#include "mvc/events/CreateRoomEvent.h"
#include "mvc/events/HallEvent.h"
#include "mvc/ui/hall/MorvaneHallItem.h"
#include "mvc/ui/room/CreateRoomView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "uikit/display/event/ListEvents.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(MorvaneHallView)

void MorvaneHallView::built() {
    BaseObject::built();
    constexpr const char* titles[] = {"roomId", "room_name", "game_mode", "map_title", "player_num", "room_status"};
    int32_t column = 0;
    for (const auto& header : headers()) {
        header->setLabel(text(titles[column]));
        header->toggle = true;
        header->clickHandler = {bind(this, &MorvaneHallView::sortBy), column++};
    }
    order->setVisible(false);
    order->pointer = order->childPointer = false;

    const auto offers = [](const Ref<TextButton>& button, const char* label, const FunctionObject& action) {
        button->setLabel(text(label));
        button->clickHandler = action;
    };
    offers(btnCreate, "create_room", bind(this, &MorvaneHallView::onCreate));
    offers(btnEnter, "enter_room", bind(this, &MorvaneHallView::onEnter));
    offers(btnTrain, "train_mode", bind(this, &MorvaneHallView::onTrain));

    list->renderHandler = bind(this, &MorvaneHallView::onRow);
    list->selectedHandler = [](int) {};
    list->setRenderClass(RenderClass::of<MorvaneHallItem>());
    list->selectByClick = true; // not by hovering: the pointer crosses other rooms on its way to the enter button
    list->setSelectable(true);
    list->setLength(0);
    list->setSlider(slider);
    list->addEventListener("rollOut", bind(this, &MorvaneHallView::onLeave));
}

std::array<Ref<TextButton>, RoomOrder::COLUMNS> MorvaneHallView::headers() const {
    return {btnIdT, btnNameT, btnModeT, btnMapT, btnPlayerT, btnStatusT};
}

// --- The list ----------------------------------------------------------------------------------------------------

void MorvaneHallView::updateRooms(const List<Ref<RoomVO>>& rooms) {
    arrange(rooms);
    list->setLength(_rooms.size());
    txtNone->setText(_rooms.size() == 0 ? text("hall_none") : "");
}

void MorvaneHallView::onRow(const Ref<MorvaneHallItem>& row, int32_t index) { row->setData(_rooms.get(index), index); }

/// The panel beside the hall shows the room under the pointer. When the pointer leaves, it shows the chosen room again.
void MorvaneHallView::onLeave() {
    if (const Ref<RoomVO> chosen = chosenRoom())
        dispatchEvent(make<VListEvent>(VListEvent::HOVER_ITEM, true, false, chosen, list->selectedIndex()));
}

/// Sorts by the clicked column, in descending order if its header is selected. The header's selection toggles after
/// this call: the first click on a header sorts in ascending order, and each further click reverses the order.
void MorvaneHallView::sortBy(int32_t column) {
    const auto all = headers();
    const Ref<TextButton>& header = all[static_cast<size_t>(column)];
    for (const auto& other : all)
        if (other != header) other->setSelected(false);
    _order = RoomOrder{static_cast<RoomOrder::Column>(column), header->selected()};
    order->setVisible(true);
    order->show(_order->descending ? 2 : 1);
    order->setX(header->x() + header->width() - order->width());
    if (_rooms.size() == 0) return;
    arrange(_rooms);
    list->refresh();
}

/// Takes over the rooms, sorted if a column is chosen. The chosen room stays chosen at its new place; if it is gone,
/// none is chosen.
void MorvaneHallView::arrange(const List<Ref<RoomVO>>& rooms) {
    const Ref<RoomVO> chosen = chosenRoom();
    std::vector<Ref<RoomVO>> sorted = rooms.items();
    if (_order)
        std::ranges::sort(sorted, [this](const Ref<RoomVO>& a, const Ref<RoomVO>& b) { return (*_order)(*a, *b); });
    _rooms = List<Ref<RoomVO>>::of(sorted);
    if (!chosen) return;
    const auto place = std::ranges::find(sorted, chosen->id, [](const Ref<RoomVO>& room) { return room->id; });
    list->markIndex(place == sorted.end() ? -1 : static_cast<int>(place - sorted.begin()));
}

Ref<RoomVO> MorvaneHallView::chosenRoom() const {
    const int32_t chosen = list->selectedIndex();
    return chosen >= 0 && chosen < _rooms.size() ? _rooms.get(chosen) : Ref<RoomVO>();
}

// --- Into a room -------------------------------------------------------------------------------------------------

void MorvaneHallView::onEnter() {
    if (const Ref<RoomVO> chosen = chosenRoom()) dispatchEvent(make<HallEvent>(HallEvent::JOIN_ROOM_CLICK, chosen));
}

void MorvaneHallView::onTrain() { dispatchEvent(make<HallEvent>(HallEvent::CHALLENGE_CLICK)); }

void MorvaneHallView::onCreate() {
    closeDialog();
    _dialog = make<CreateRoomView2>(_isEvilChannel);
    _dialog->addEventListener(CreateRoomEvent::CANCEL_CLICK, bind(this, &MorvaneHallView::closeDialog));
    _dialog->addEventListener(CreateRoomEvent::CREATE_CLICK, bind(this, &MorvaneHallView::onCreated));
    UIManager::instance().addPopup(_dialog);
}

void MorvaneHallView::onCreated(CreateRoomEvent& event) {
    event.stopPropagation();
    closeDialog();
    dispatchEvent(make<CreateRoomEvent>(CreateRoomEvent::CREATE_CLICK, event.roomSetVo));
}

void MorvaneHallView::closeDialog() { UIManager::instance().closePopup(_dialog); }

void MorvaneHallView::destroy() {
    closeDialog();
    leaveParent();
    BaseObject::destroy();
}

} // namespace qm
