#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The competitions' screen. Its lists aren't there yet.
class RaceView : public BaseObject {
public:
    RaceView() : BaseObject("ui.RaceView", true, true) {}
    void closeApplyView() {}

    RECORD(RaceView, (BaseObject), ())
};

} // namespace qm
