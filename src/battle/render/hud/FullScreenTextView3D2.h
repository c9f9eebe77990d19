#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <string>

namespace qm {

/// The large texts and pictures in the middle.
class FullScreenTextView3D2 : public OverlayUIItem {
public:
    virtual void addTip(const std::string& /*type*/) {}
    virtual void showEndTip(int32_t /*type*/) {}
    virtual void showFreezeTime(double /*ms*/) {}
    virtual void showCountDown(double /*ms*/) {}
    virtual void showChangeTypeTip(int32_t /*type*/) {}
    virtual void showWin(int32_t /*type*/) {}
    /// Mutation only: the picture of a kill streak.
    virtual void showImage(const std::string& /*killer*/, uint32_t /*killerTeam*/, const std::string& /*dead*/,
                           uint32_t /*deadTeam*/, const std::string& /*killWeapon*/, const std::string& /*killType*/,
                           int32_t /*lianshaCount*/) {}
};

} // namespace qm
