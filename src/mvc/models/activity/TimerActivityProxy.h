#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

struct GMDW;

/// An activity that rewards time online, only in the game's editions for two platforms. The client reports to the
/// server when the player has been online for 15, 30 and 60 minutes. An event on the activity's first afternoon has two
/// more reports: when the event begins for the player, and when he has been online for an hour during the event.
class TimerActivityProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "TimerActivityProxy";
    static constexpr int32_t _15min = 15, _30min = 30, _60min = 60, _1hour = 60;
    static constexpr int32_t delayProtector = 10'000; // ms added to the wait before a report, as a margin
    TimerActivityProxy();

private:
    void onMessage(const Value& message);
    void countStages(const GMDW& state);
    void awaitEvent(double now);
    void runEvent(const GMDW& state);
    void report(int32_t flag);
    void reportAfter(double ms, int32_t flag);
};

} // namespace qm
