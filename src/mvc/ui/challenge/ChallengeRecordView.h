#pragma once
#include "uikit/display/base/BaseSprite.h"

class Timer;

namespace qm {

/// Shows the time of the challenge stage that has just ended, and the best time before, over the battle. Sends "CLOSE"
/// after five seconds.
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
