#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Progress;

/// Asks whether the player takes part in a competition that begins, and sends "ACCEPT_RACE" or "CANCEL_RACE". If he
/// doesn't answer in time, the answer is no. The time runs from the dialog's creation, even while it isn't shown.
class RaceCallDialog : public BaseObject {
public:
    using BaseObject::BaseObject;

    int32_t raceId() const { return raceId_; }
    void setRaceId(int32_t id);
    void goOn(const RaceCallDialog& former); // takes over the question and the remaining time of `former`
    void destroy() override;

    Ref<TextField> txtTitle, txtTime;
    Ref<Progress> timeBar;
    RECORD(RaceCallDialog, (BaseObject), (txtTitle, txtTime, timeBar))

protected:
    void built() override;
    void answer(bool takesPart);
    virtual std::string timeText(const std::string& seconds) const = 0;

private:
    void onFrame();

    int32_t raceId_ = 1;
    int64_t begun_ = 0;
};

} // namespace qm
