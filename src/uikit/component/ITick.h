#pragma once
#include <cstdint>

namespace qm {

/// Gets time while `TickManager` runs.
class ITick {
public:
    virtual ~ITick() = default;
    virtual void setTickEnable(bool on) = 0;
    virtual void tick(uint32_t interval) = 0; // milliseconds since the last one
};

} // namespace qm
