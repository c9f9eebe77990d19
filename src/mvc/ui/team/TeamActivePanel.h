#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

struct GfSpIfR;

/// What the clan has done lately, and what that earns. Its user data is a `TBtls`.
class TeamActivePanel : public BaseObject {
public:
    explicit TeamActivePanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void refresh() {} // the clan's detail is a new one
    void setAwardState(const Ref<GfSpIfR>&) {}
};

} // namespace qm
