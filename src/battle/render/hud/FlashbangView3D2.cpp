/*
 * Covers the view with a coloured sheet and a picture at its centre. flash() stores the values and
 * restarts the clock, without drawing. The next update() takes off the elapsed time, shows the
 * item and redraws it, and hides it once no time is left. strength() becomes the alpha of the
 * root, so cover and picture fade together.
 */
#include "battle/render/hud/FlashbangView3D2.h"

#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

void FlashbangView3D2::initResource() {
    using Atlases = OverlayTextureAtlasManager;
    _cover = Atlases::picture(Atlases::FULL_SCREEN_EFFECT, "flashbang");
    _flashbangImage.load(Atlases::FULL_SCREEN_EFFECT, "flashbang_", true);
}

void FlashbangView3D2::resize() {
    const double width = OverlayConstants::s().VIEW_X, height = OverlayConstants::s().VIEW_Y;
    Placing::centre(_cover, width / 2, height / 2);
    // The added 1 makes the cover overshoot the view: a texture 100 wide gets a scale of 11 on a
    // view of 1000.
    _cover->scaleX = width / _cover->texture()->width() + 1;
    _cover->scaleY = height / _cover->texture()->height() + 1;
    for (const auto& [type, image] : _flashbangImage) {
        Placing::centre(image, width / 2, height / 2);
        image->scaleX = image->scaleY = height * 0.6 / image->texture()->height();
    }
}

void FlashbangView3D2::flash(double flashIntensity, double flashTime, double totalTime, uint32_t color,
                             const std::string& type) {
    _flashIntensity = flashIntensity;
    _flashTime = flashTime;
    _time = _totalTime = totalTime;
    _cover->color = color;
    _type = type;
}

void FlashbangView3D2::update() {
    if (_time <= 0) return hide();
    _time = std::max(0.0, _time - OverlayUIManager::instance().deltaTime);
    show();
    render();
}

double FlashbangView3D2::strength() const {
    // A negative flashTime, or one not below totalTime, means full strength to the end; this also
    // keeps the divisor below above 0. With 1000 of 3000 ms at full strength, 1000 ms left give
    // 1000 / 2000, half the intensity.
    const bool fades = _flashTime >= 0 && _totalTime > _flashTime;
    if (!fades || _totalTime - _time < _flashTime) return _flashIntensity;
    return _time / (_totalTime - _flashTime) * _flashIntensity;
}

void FlashbangView3D2::render() {
    if (!isShow()) return;
    _quadBatch->reset();
    _root->alpha = strength();
    addImage(_cover);
    addImage(_flashbangImage.find("flashbang_" + _type));
}

} // namespace qm
