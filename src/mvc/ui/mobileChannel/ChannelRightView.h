#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class RoomVO;
class ScrollListV;

/// The rooms of a channel, scrolled by dragging.
class ChannelRightView : public BaseObject {
public:
    explicit ChannelRightView(const Skin& skin) : BaseObject(skin, true, true) {}

    /// Keeps the list's position and the selected room. If that room is gone, the first one is selected.
    void updateRoomInfo(const List<Ref<RoomVO>>& rooms);
    Ref<RoomVO> selectedRoom() const;                   // null if there are no rooms
    Function<void(const Ref<RoomVO>&)> selectedHandler; // a row has been touched

    Ref<ScrollListV> roomItemContainer;
    RECORD(ChannelRightView, (BaseObject), (roomItemContainer))

protected:
    void built() override;

private:
    List<Ref<RoomVO>> rooms_;
};

} // namespace qm
