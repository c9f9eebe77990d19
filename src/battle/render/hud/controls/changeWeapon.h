#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The strip of the previous, the held and the next weapon. A swipe changes the weapon, a tap on the middle drops it.
/// Hidden while the player is infected.
class changeWeapon : public OverlayUIItem {
public:
    changeWeapon();

    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void resize() override;
    void onTouch(SimpleTouch& event) override;
    std::optional<Rect> getBound() const override { return _retangle; }
    void changeTo(int32_t characterType);

private:
    void stamp(int32_t slot, double x, double size);
    void onSwipe(const SimpleTouch& event);
    void onTap(const SimpleTouch& event);

    Images _weapons; // by slot, from 1
    Ref<Image2D> _leftArrow, _rightArrow, _buttonBack;
    Rect _retangle;
    std::optional<double> _swiped; // how far the swipe has moved to the right; empty for a tap
};

} // namespace qm
