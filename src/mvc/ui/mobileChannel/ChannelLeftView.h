#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class RoomSetVO;
class RoomVO;
class TextButton;

/// The chosen room of a channel's list, and the buttons that enter it or create another one.
class ChannelLeftView : public BaseObject {
public:
    // Values of a room's `isBalanceOpen`: whether its teams are balanced.
    static constexpr int32_t OPEN_BALANCE_STATUE = 1, CLOSE_BALANCE_STATUE = 0;
    explicit ChannelLeftView(const Skin& skin) : BaseObject(skin, true, true) {}

    void initRoomsInfo(int rooms, const Ref<RoomVO>& selected);
    void setRoomInfo(const Ref<RoomVO>& room);
    void setChannelName(const std::string& name, int32_t type);
    Ref<RoomSetVO> getRoomInfo() const; // settings of a new room

    // The skin's text field "changeMapTip" is no member, because building the view clears the text of member fields.
    Ref<TextField> channelName, roomNum, gameModel, gameWeapon, gameTarget;
    Ref<PicContainer> roomPicContainer;
    Ref<TextButton> createButton, enterButton, quickEnterButton;
    RECORD(ChannelLeftView, (BaseObject),
           (channelName, roomNum, gameModel, gameWeapon, gameTarget, roomPicContainer, createButton, enterButton,
            quickEnterButton))

protected:
    void built() override;

private:
    void onEnter();
    void onCreate();

    Ref<RoomVO> room_;
    int32_t channelType_ = 0;
};

} // namespace qm
