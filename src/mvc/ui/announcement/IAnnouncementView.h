#pragma once
#include <cstdint>

namespace qm {

/// The bulletin beside the pages of the desktop lobby's channels: an event dispatcher too.
class IAnnouncementView {
public:
    virtual ~IAnnouncementView() = default;
    virtual void destroy() = 0;
    virtual void refreshContent(int32_t channelType) = 0;
};

} // namespace qm
