#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <string>

namespace qm {

class KeyCode;

/// The button for jumping and squatting. A swipe up jumps and a swipe down squats until the finger lifts. A tap on the
/// middle squats until the next tap.
class JumpButton : public OverlayUIItem {
public:
    JumpButton();

    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void resize() override;
    void onTouch(SimpleTouch& event) override;
    std::optional<Rect> getBound() const override { return _retangle; }

private:
    void hold(const Ref<KeyCode>& key);
    void letGo();
    void onTap(const SimpleTouch& event);

    Ref<Image2D> _arrowUp, _backgroundButton, _normalPose, _squatPose, _arrowDown;
    Rect _retangle;
    std::string _lastCode;   // of the key that the button holds down; may be empty
    double _swiped = 0;      // how far the finger has moved down since it last turned back
    bool _isChanged = false; // the touch is a swipe, not a tap
};

} // namespace qm
