#pragma once
#include "battle/render/hud/OverlayUIItem.h"

class MovieClip;

namespace qm {

/// An animation over the whole view while a skill works.
class EffectView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;

    void active(double time); // seconds
    void stop();

private:
    Ref<MovieClip> _clip;
    double _timer = 0; // ms
};

} // namespace qm
