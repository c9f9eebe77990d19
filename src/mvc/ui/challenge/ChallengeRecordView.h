#pragma once
#include "uikit/display/base/BaseSprite.h"

class Timer;

namespace qm {

/// Over a battle whose stage has just ended: the best time before, and this one, in seconds. Sends "CLOSE" by itself.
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
