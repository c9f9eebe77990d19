#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The clan's name and wins, beside the squads. Its user data is a `TpIfR`.
class TeamGuardInfo : public BaseObject {
public:
    explicit TeamGuardInfo(const Skin& skin = {}) : BaseObject(skin, true, true) {}
};

} // namespace qm
