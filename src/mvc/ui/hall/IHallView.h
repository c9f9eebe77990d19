#pragma once
#include "platform/core/List.h"

namespace qm {

class RoomVO;

/// The desktop hall screen: an event dispatcher too.
class IHallView {
public:
    virtual ~IHallView() = default;
    virtual void destroy() = 0;
    virtual void updateRooms(const List<Ref<RoomVO>>& rooms) = 0;
    virtual void initView() = 0;
};

} // namespace qm
