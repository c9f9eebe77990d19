#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The stick at the lower left. It stays in its place and shows how far the thumb has gone from where it touched the
/// screen.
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
    double _maxLength = 0;                                             // of the knob from the middle
    double _ratio = 1;                                                 // design units a stage pixel
};

} // namespace qm
