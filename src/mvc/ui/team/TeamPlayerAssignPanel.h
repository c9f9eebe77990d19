#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The gifts that a member may get. Its user data is a list of `TGfIf`.
class TeamPlayerAssignPanel : public BaseObject {
public:
    explicit TeamPlayerAssignPanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void refresh(const std::string&) {} // that gift is given
};

} // namespace qm
