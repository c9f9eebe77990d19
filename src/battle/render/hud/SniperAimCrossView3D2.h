#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The scope of a sniper rifle, as high as the view; what lies beside it is black.
class SniperAimCrossView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void render() override;
    void resize() override;

private:
    Ref<Image2D> _scope, _black;
};

} // namespace qm
