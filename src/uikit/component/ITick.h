#pragma once
#include <cstdint>

namespace qm {

/// An object that `TickManager` can call on each frame.
class ITick {
public:
    virtual ~ITick() = default;
    virtual void setTickEnable(bool on) = 0;
    virtual void tick(uint32_t interval) = 0; // `interval`: milliseconds since the last call
};

} // namespace qm
