#pragma once
#include "battle/render/hud/OverlayUIItem.h"
#include "platform/core/List.h"
#include "platform/core/Value.h"

#include <string>

namespace qm {

struct DamageOrKillData;

/// Who killed the player, and whom the player has hit.
class TechStatisticView3D2 : public OverlayUIItem {
public:
    virtual void updateTechStatistic(const std::string& /*weaponId*/, const std::string& /*killedPlayerName*/,
                                     int32_t /*level*/, const List<Ref<DamageOrKillData>>& /*players*/) {}
    /// Survival only. Records with "name", "level", "point" and "weapon".
    virtual void updateTop(const List<Value>& /*top*/) {}
};

} // namespace qm
