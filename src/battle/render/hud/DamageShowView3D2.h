#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <string>

namespace qm {

/// Numbers that rise from whom the local player hits.
class DamageShowView3D2 : public OverlayUIItem {
public:
    virtual void addDamageText(const std::string& /*tex*/, double /*x*/, double /*y*/, double /*z*/) {}
};

} // namespace qm
