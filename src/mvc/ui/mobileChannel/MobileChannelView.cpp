/*
 * Connects the two sides of the screen: a room touched on the right is shown on the left.
 */
#include "mvc/ui/mobileChannel/MobileChannelView.h"

#include "mvc/ui/mobileChannel/ChannelLeftView.h"
#include "mvc/ui/mobileChannel/ChannelRightView.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

RECORD_TABLE(MobileChannelView)

void MobileChannelView::built() { rightView->selectedHandler = bind(leftView, &ChannelLeftView::setRoomInfo); }

void MobileChannelView::updateRoomInfo(const List<Ref<RoomVO>>& rooms) {
    // The right side must come first, because the left side is then given the room selected in the
    // new list.
    rightView->updateRoomInfo(rooms);
    leftView->initRoomsInfo(rooms.size(), rightView->selectedRoom());
}

void MobileChannelView::setChannelName(const std::string& name, int32_t type) { leftView->setChannelName(name, type); }

} // namespace qm
