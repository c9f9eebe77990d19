#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The own clan: name, level, members, announcement. Its user data is a `TIfR`.
class TeamInfoView2 : public BaseObject {
public:
    explicit TeamInfoView2(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setPost(int32_t) {} // the player's: which buttons there are
};

} // namespace qm
