#pragma once
#include "battle/render/hud/OverlayUIItem.h"
#include "battle/render/hud/PictureSet.h"

namespace qm {

/// The blinding by a stun grenade: a cover at full strength first, then fading. It lies below all else of the HUD.
class FlashbangView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override { resize(); }
    void resize() override;
    void update() override;
    void render() override;

    /// Starts a flash, in place of a running one. Times are in ms; `type` chooses a picture on the cover, if there is
    /// one.
    void flash(double flashIntensity, double flashTime, double totalTime, uint32_t color, const std::string& type);

private:
    double strength() const;
    Ref<Image2D> _cover;
    PictureSet _flashbangImage;
    double _flashIntensity = 1, _flashTime = 0, _totalTime = 0;
    double _time = 0; // what is left
    std::string _type;
};

} // namespace qm
