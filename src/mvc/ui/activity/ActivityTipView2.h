#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The news of the activities, a popup. It isn't drawn yet.
class ActivityTipView2 : public BaseObject {};

} // namespace qm
