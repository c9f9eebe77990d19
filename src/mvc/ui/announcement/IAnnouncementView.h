#pragma once
#include <cstdint>

namespace qm {

/// The bulletin beside the channel list of the desktop lobby. Every implementation is also an event dispatcher.
class IAnnouncementView {
public:
    virtual ~IAnnouncementView() = default;
    virtual void destroy() = 0;
    virtual void refreshContent(int32_t channelType) = 0;
};

} // namespace qm
