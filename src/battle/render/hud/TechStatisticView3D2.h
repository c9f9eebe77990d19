#pragma once
#include "battle/render/hud/OverlayUIItem.h"
#include "platform/core/List.h"

#include <string>

namespace qm {

struct DamageOrKillData;

/// Who killed the player, and whom the player has hit.
class TechStatisticView3D2 : public OverlayUIItem {
public:
    virtual void updateTechStatistic(const std::string& /*weaponId*/, const std::string& /*killedPlayerName*/,
                                     int32_t /*level*/, const List<Ref<DamageOrKillData>>& /*players*/) {}
};

} // namespace qm
