#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

/// All exercises of the training course.
class TrainTabView : public BaseSprite {
public:
    TrainTabView();
};

} // namespace qm
