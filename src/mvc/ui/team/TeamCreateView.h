#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// What founding a clan takes, for players without one.
class TeamCreateView : public BaseObject {
public:
    explicit TeamCreateView(const Skin& skin = {}) : BaseObject(skin, true, true) {}
};

} // namespace qm
