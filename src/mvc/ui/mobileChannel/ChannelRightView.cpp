#include "mvc/ui/mobileChannel/ChannelRightView.h"

#include "mvc/ui/mobileChannel/RoomItemInfoView.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"
#include "uikit/component/ScrollList.h"

namespace qm {

RECORD_TABLE(ChannelRightView)

void ChannelRightView::built() {
    ScrollListV& list = *roomItemContainer;
    list.setRender(RenderClass::of<RoomItemInfoView>(), 1, Rect{0, 0, 1248, 770}, 1240, 110);
    list.setSelectable(true);
    list.selectedHandler = guarded(this, [this](int index) { selectedHandler(rooms_.get(index)); });
    updateRoomInfo(List<Ref<RoomVO>>::of());
    list.addEventListener("mouseDown", bind(this, &ChannelRightView::onPress));
    list.addEventListener("mouseUp", bind(this, &ChannelRightView::onRelease));
    list.addEventListener("rollOut", bind(this, &ChannelRightView::onRelease));
}

Ref<RoomVO> ChannelRightView::selectedRoom() const { return rooms_.get(roomItemContainer->selectedIndex()); }

void ChannelRightView::updateRoomInfo(const List<Ref<RoomVO>>& rooms) {
    const Ref<RoomVO> before = selectedRoom();
    int same = rooms.size() - 1;
    while (same > 0 && (!before || rooms.at(same)->id != before->id)) --same;
    rooms_ = rooms;
    roomItemContainer->markIndex(std::max(same, 0));
    roomItemContainer->setUserData(rooms);
}

// Each move adds the whole way from the point of the press, so a long drag runs through the list.

void ChannelRightView::onPress(MouseEvent& event) {
    pressedAt_ = event.stageY;
    roomItemContainer->addEventListener("mouseMove", bind(this, &ChannelRightView::onDrag));
}

void ChannelRightView::onDrag(MouseEvent& event) {
    if (const int height = roomItemContainer->maxHeight(); height > 0)
        roomItemContainer->setPosition(roomItemContainer->position() + (pressedAt_ - event.stageY) / height);
    stage()->input().pressScrolls();
}

void ChannelRightView::onRelease() {
    roomItemContainer->removeEventListener("mouseMove", bind(this, &ChannelRightView::onDrag));
}

void ChannelRightView::destroy() {
    onRelease();
    BaseObject::destroy();
}

} // namespace qm
