/*
 * Declares the screen that holds both sides of a channel, so that a mediator can pass on rooms and
 * the channel's name without knowing the sides.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ChannelLeftView;
class ChannelRightView;
class RoomVO;

/// The rooms of a channel.
class MobileChannelView : public BaseObject {
public:
    // Mediators pass this name to MobileDisposeView when they open the screen.
    static constexpr std::string_view viewName = "MobileChannelView";
    MobileChannelView() : BaseObject("ui.mobile.channelView", true, true) {}

    void updateRoomInfo(const List<Ref<RoomVO>>& rooms);
    void setChannelName(const std::string& name, int32_t type);

    Ref<ChannelLeftView> leftView;
    Ref<ChannelRightView> rightView;
    RECORD(MobileChannelView, (BaseObject), (leftView, rightView))

protected:
    void built() override;
};

} // namespace qm
