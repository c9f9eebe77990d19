#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class RoomVO;

/// A row of the room list. Two quick taps on it enter the room.
class RoomItemInfoView : public BaseObject {
public:
    RoomItemInfoView() : BaseObject("ui.mobile.roomInfoItem", true, true) {}
    void setUserData(const Value& room) override;
    void setSelected(bool on) override;

    Ref<TextField> roomOwnerTitle, roomOwnerName, roomModel, roomMapName, roomPlayerNum, roomState;
    Ref<Sprite> chosen; // marks the room that the left side shows
    RECORD(RoomItemInfoView, (BaseObject),
           (roomOwnerTitle, roomOwnerName, roomModel, roomMapName, roomPlayerNum, roomState, chosen))

protected:
    void built() override;

private:
    void onTap();
    void showState(const RoomVO& room);

    int64_t lastTap_ = -1; // in ms since the program's start; -1: none
};

} // namespace qm
