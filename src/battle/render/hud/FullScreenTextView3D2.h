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
};

} // namespace qm
