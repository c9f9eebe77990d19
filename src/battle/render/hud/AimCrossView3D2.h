#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The cross-hair: four bars as far apart as shots may stray, or a picture. A hit shows on it for a moment.
class AimCrossView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void resize() override;

    void setImage(int32_t index = -1); // -1 or an unknown index shows the bars
    void setSize(double size);         // gap between middle and bars, with the weapon at rest
    void setCurSize(double size);      // the same gap at the moment
    void setStatus(int32_t status);    // 1: a hit

private:
    void renderArms(Image2D& bar);
    void renderHitMarks();

    Images _crosses;
    Ref<Image2D> _green, _red, _mark;
    double _size = 20, _curSize = 20;
    int32_t _status = 0;
    double _redLife = 0; // ms
    int32_t _curImageIndex = -1;
};

} // namespace qm
