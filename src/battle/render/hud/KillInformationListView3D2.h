#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <string>

namespace qm {

/// Who killed whom, the latest kills.
class KillInformationListView3D2 : public OverlayUIItem {
public:
    virtual void appendKillText(const std::string& /*killer*/, uint32_t /*killerTeam*/, const std::string& /*dead*/,
                                uint32_t /*deadTeam*/, const std::string& /*killWeapon*/,
                                const std::string& /*killType*/, int32_t /*lianshaCount*/) {}
};

} // namespace qm
