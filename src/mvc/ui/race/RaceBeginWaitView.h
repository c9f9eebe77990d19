#pragma once
#include "mvc/models/Notices.h"
#include "uikit/component/BaseObject.h"

namespace qm {

/// Shown while the other players of a competition haven't answered its call yet.
class RaceBeginWaitView : public BaseObject {
public:
    RaceBeginWaitView() : BaseObject("ui.RaceBeginWaitView", true, true) {}

    int32_t frame() const { return frame_; } // number of dots, 1 to 3
    void setFrame(int32_t frame);
    void destroy() override;

    Ref<TextField> txtTitle, txtWait;
    RECORD(RaceBeginWaitView, (BaseObject), (txtTitle, txtWait))

protected:
    void built() override;

private:
    void onFrame();
    int32_t frame_ = 1, frames_ = 0;
    ServerWatch server_;
};

} // namespace qm
