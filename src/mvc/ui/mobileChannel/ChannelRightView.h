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

    void updateRoomInfo(const List<Ref<RoomVO>>& rooms); // from the first one
    Function<void(const Ref<RoomVO>&)> selectedHandler;  // a row has been touched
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
