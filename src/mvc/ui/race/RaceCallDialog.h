#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Progress;

/// Asks whether the player takes part in a competition that begins: "ACCEPT_RACE" or "CANCEL_RACE". Silence is a no. The
/// time runs from the start, shown or not.
class RaceCallDialog : public BaseObject {
public:
    using BaseObject::BaseObject;

    int32_t raceId() const { return raceId_; }
    void setRaceId(int32_t id);
    void goOn(const RaceCallDialog& former); // with its question, and the time that is left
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
