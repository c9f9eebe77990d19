#pragma once
#include "battle/render/hud/OverlayUIItem.h"

class Texture2D;

namespace qm {

/// A picture to press. It shrinks while it is pressed, unless there is a picture for that.
class BitmapButton : public OverlayUIItem {
public:
    /// Throws `ArgumentError` without a picture.
    explicit BitmapButton(const Ref<Texture2D>& upState, const Ref<Texture2D>& downState = {});

    void onTouch(SimpleTouch& event) override;

    bool enabled() const { return _enabled; }
    void setEnabled(bool on);
    void setUpState(const Ref<Texture2D>& texture);
    void setDownState(const Ref<Texture2D>& texture);
    double scaleWhenDown, alphaWhenDisabled = 0.5;

protected:
    Ref<Sprite2D> _contents;
    Ref<Image2D> _background;

private:
    void showUp();
    Ref<Texture2D> _upState, _downState;
    bool _enabled = true, _isDown = false;
};

} // namespace qm
