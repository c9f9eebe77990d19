#pragma once
#include "platform/core/Ref.h"

#include <string>

namespace qm {

class RoomSetVO;

/// The desktop panel beside the hall and the room. Its implementations are event dispatchers, too.
class IRoomInfoView {
public:
    virtual ~IRoomInfoView() = default;
    virtual void destroy() = 0;
    virtual void removeRoomSetView() = 0;
    virtual void showHallSetView() = 0;
    virtual void showHallDynamicInfo(const Ref<RoomSetVO>& roomSetVo) = 0;
    virtual void removeHallSetView() = 0;
    virtual void showRoomSetView(const Ref<RoomSetVO>& roomSetVo, bool isHost) = 0;
    virtual void resetRoomSetView(int32_t type, const Ref<RoomSetVO>& roomSetVo) = 0;
    virtual void openPermission(bool isOpen) = 0;
    virtual void showChannel(const std::string& channelName) = 0;
};

} // namespace qm
