#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

/// What to do next in the training course.
class TrainTipView : public BaseSprite {
public:
    TrainTipView(const std::string& title, const std::string& content);
};

} // namespace qm
