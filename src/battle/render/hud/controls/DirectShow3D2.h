#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The picture of the movement stick, at the lower left. Players may put the thumb anywhere on the left half of the
/// screen: the knob shows how far the thumb has moved since.
class DirectShow3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void resize() override;

private:
    void moveKnob();

    Ref<Image2D> _backgroundButton, _backgroundImage, _curCenterImage; // the base, the ring, the knob
    double _maxLength = 0;                                             // how far the knob goes from the middle
    double _ratio = 1;                                                 // design units per stage pixel
};

} // namespace qm
