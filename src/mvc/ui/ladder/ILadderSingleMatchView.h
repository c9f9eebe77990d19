#pragma once
#include <cstdint>

namespace qm {

/// The ladder's match screen for a single player. Every implementation is also an event dispatcher, and sends
/// `LadderEvent`s.
class ILadderSingleMatchView {
public:
    virtual ~ILadderSingleMatchView() = default;
    virtual void destroy() = 0;
    virtual void startMatch(int32_t predictTime) = 0; // seconds
    virtual void cancelMatch() = 0;
    virtual void packageResetEnable(bool val) = 0;
    virtual void refreshBuff() = 0;
};

} // namespace qm
