#pragma once
#include "uikit/display/base/BaseSprite.h"

class Timer;

namespace qm {

/// Shows, on top of the battle, the time of the challenge stage that has just ended, and the former best time. Sends
/// "CLOSE" after five seconds.
class ChallengeRecordView : public BaseSprite {
public:
    static constexpr const char* CLOSE = "CLOSE";
    ChallengeRecordView(int32_t srcRecord, int32_t newRecord);
    void stopTimer();
    void dispose() override;

private:
    void onTimer();
    Ref<Timer> timer_;
};

} // namespace qm
