#pragma once
#include "platform/core/List.h"

namespace qm {

class RoomVO;

/// The desktop hall screen. Every implementation is also an event dispatcher.
class IHallView {
public:
    virtual ~IHallView() = default;
    virtual void destroy() = 0;
    virtual void updateRooms(const List<Ref<RoomVO>>& rooms) = 0;
    virtual void initView() = 0;
};

} // namespace qm
