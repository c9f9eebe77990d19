#pragma once
#include "mvc/ui/roominfo/IRoomInfoView.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class MorvaneHallSetView;
class MorvaneRoomSetView;
class PicContainer;

/// The panel beside a hall or a room. Shows the room under the pointer in the hall's list, or the settings of the
/// player's room.
class MorvaneRoomInfoView : public BaseObject, public IRoomInfoView {
public:
    MorvaneRoomInfoView() : BaseObject("ui.morvane.RoomInfoView", true, true) {}

    void destroy() override;
    void removeRoomSetView() override;
    void showHallSetView() override;
    void showHallDynamicInfo(const Ref<RoomSetVO>& roomSetVo) override;
    void removeHallSetView() override;
    void showRoomSetView(const Ref<RoomSetVO>& roomSetVo, bool isHost) override;
    void resetRoomSetView(int32_t type, const Ref<RoomSetVO>& roomSetVo) override;
    void openPermission(bool isOpen) override;
    void showChannel(const std::string& channelName) override;

    Ref<MorvaneHallSetView> hallSetView;
    Ref<MorvaneRoomSetView> roomSetView;
    Ref<PicContainer> map;
    Ref<BaseObject> roomMap;
    Ref<TextField> txtMapName;
    Ref<TextField> txtHint; // shown in place of the map until the player points at a room
    RECORD(MorvaneRoomInfoView, (BaseObject), (hallSetView, roomSetView, map, roomMap, txtMapName, txtHint))

protected:
    void built() override;

private:
    void moveMap(const BaseObject& layout, const Sprite& place);
    void showMap(const RoomSetVO& settings);
};

} // namespace qm
