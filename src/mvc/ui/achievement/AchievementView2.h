#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The achievements. They aren't drawn yet.
class AchievementView2 : public BaseObject {};

} // namespace qm
