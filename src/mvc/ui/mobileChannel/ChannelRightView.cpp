/*
 * Keeps the list of rooms in step with its rows, so that an index of the scroll list is also an
 * index into rooms_. A new list is searched for the room selected before.
 */
#include "mvc/ui/mobileChannel/ChannelRightView.h"

#include "mvc/ui/mobileChannel/RoomItemInfoView.h"
#include "mvc/vo/room/RoomVO.h"
#include "uikit/component/ScrollList.h"

namespace qm {

RECORD_TABLE(ChannelRightView)

void ChannelRightView::built() {
    ScrollListV& list = *roomItemContainer;
    list.setRender(RenderClass::of<RoomItemInfoView>(), 1, Rect{0, 0, 1248, 770}, 1240, 110);
    list.setSelectable(true);
    list.selectedHandler = guarded(this, [this](int index) { selectedHandler(rooms_.get(index)); });
    updateRoomInfo(List<Ref<RoomVO>>::of());
}

Ref<RoomVO> ChannelRightView::selectedRoom() const { return rooms_.get(roomItemContainer->selectedIndex()); }

void ChannelRightView::updateRoomInfo(const List<Ref<RoomVO>>& rooms) {
    // Must be read before rooms_ is replaced, because the selected index refers to the old list.
    const Ref<RoomVO> before = selectedRoom();
    // Searches from the end: with ids 5, 7, 9 and 7 selected before, it stops at 1. An empty list
    // starts at -1, which becomes 0 below.
    int same = rooms.size() - 1;
    while (same > 0 && (!before || rooms.at(same)->id != before->id)) --same;
    rooms_ = rooms;
    const int offset = roomItemContainer->offset();
    roomItemContainer->markIndex(std::max(same, 0));
    roomItemContainer->setUserData(rooms);
    roomItemContainer->setOffset(offset);
}

} // namespace qm
