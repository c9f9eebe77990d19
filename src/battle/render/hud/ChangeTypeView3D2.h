#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

struct ChangeType;

/// The list of roles to choose from.
class ChangeTypeView3D2 : public OverlayUIItem {
public:
    virtual void showList(const Ref<ChangeType>& /*change*/, double /*seconds*/) {}
};

} // namespace qm
