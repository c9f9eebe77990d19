#pragma once
#include "platform/core/Value.h"

namespace qm {

/// Starts the training course, and shows what it says. It doesn't start yet.
class TrainCommand : public Object {
public:
    static TrainCommand& instance();

    void startNewBattle() {}
    void gotoChannel() {} // the course is left

    // --- on its screen
    void showMainTip(const std::string& /*title*/, const std::string& /*content*/) {}
    void showCornerTip(const std::string& /*content*/) {}
    void disposeMainTip() {}
    void disposeCornerTip() {}
    void showMouseLeft() {}
    void disposeMouseLeft() {}
    void showMouseMove() {}
    void disposeMouseMove() {}
    void showBackgroundMask() {}
    void disposeBackgroundMask() {}
    void showTabView() {}
    void disposeTabView() {}
    void showKey(int32_t /*keycode*/) {}
    void disposeKey() {}
    void showPressedKey(int32_t /*keycode*/) {}
    void disposePressedKey(int32_t /*keycode*/) {}
    void showBonus(const std::string& /*type*/) {}
    void disposeBonus() {}
    void load2DUI() {}
    void resizeUI() {}
    void staTutorialStep(int32_t /*step*/) {}
};

} // namespace qm
