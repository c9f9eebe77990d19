#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The local player's place in a competition. All other battles show none.
class PlayerRankView3D2 : public OverlayUIItem {
public:
    void updatePlayerRank(int32_t k, int32_t m) {
        _rk = k;
        _rm = m;
        _needRender = true;
    }

protected:
    int32_t _rk = 0, _rm = 0; // place, out of how many
};

class RaceAdversarialPlayerRankView3D2 : public PlayerRankView3D2 {
public:
    void initResource() override;
    void start() override;
    void resize() override;
    void render() override;

private:
    Images _commonNumberTextSizeBigImages, _commonNumberTextSizeSmallImages;
    Ref<Image2D> _bgImage;
};

} // namespace qm
