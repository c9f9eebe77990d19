#pragma once
#include <cstdint>

/// Whole milliseconds, the same for all workers. Tests step it (`StepClock`).
namespace Clock {
int64_t runtimeMs(); // since the process began
int64_t wallMs();    // since 1970
} // namespace Clock

/// While one lives, this thread's loops and clock readings go by it instead of real time.
class StepClock {
public:
    explicit StepClock(int64_t wallMs = 1'400'000'000'000);
    ~StepClock();
    /// Runs everything due in order, each at its own due time, then what was posted.
    void advance(int64_t ms);
    /// Time passes while the loop is held up: what became due waits for the next turn.
    void stall(int64_t ms);
    void setWall(int64_t wallMs);
};
