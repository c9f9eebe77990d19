#pragma once
#include "uikit/component/BaseObject.h"

struct MouseEvent;

namespace qm {

class RoomVO;
class ScrollListV;

/// The rooms of a channel, scrolled by dragging.
class ChannelRightView : public BaseObject {
public:
    explicit ChannelRightView(const Skin& skin) : BaseObject(skin, true, true) {}

    /// From the first one. The selected one stays so while it is there, else it is the first.
    void updateRoomInfo(const List<Ref<RoomVO>>& rooms);
    Ref<RoomVO> selectedRoom() const;                   // none without rooms
    Function<void(const Ref<RoomVO>&)> selectedHandler; // a row has been touched
    void destroy() override;

    Ref<ScrollListV> roomItemContainer;
    RECORD(ChannelRightView, (BaseObject), (roomItemContainer))

protected:
    void built() override;

private:
    void onPress(MouseEvent& event);
    void onDrag(MouseEvent& event);
    void onRelease();

    List<Ref<RoomVO>> rooms_;
    double pressedAt_ = 0; // on the stage
};

} // namespace qm
