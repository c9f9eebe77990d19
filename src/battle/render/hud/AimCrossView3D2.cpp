/*
 * Draws the aiming cross in the middle of the view, either as a ready picture or as four bars
 * whose gap can widen. The setters store values and set _needRender; render() then rebuilds the
 * whole quad batch. A status of 1 turns the bars red and adds hit marks until update() has counted
 * down _redLife. initResource() has to run before start(), which anchors the pictures it creates.
 */
#include "battle/render/hud/AimCrossView3D2.h"

#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"
#include "platform/layer2d/TextureAtlas.h"

#include <numbers>

namespace qm {

static constexpr double THICKNESS = 3, LENGTH = 1.3 /* of the size */, HIT_MS = 500;

void AimCrossView3D2::initResource() {
    using Atlas = OverlayTextureAtlasManager;
    auto picture = [](const std::string& name) { return Atlas::picture(Atlas::FULL_SCREEN_EFFECT, name); };
    _green = picture("aimCrossGreen");
    _red = picture("aimCrossRed");
    // The same picture as _red but an image of its own, because its anchor and scale differ.
    _mark = picture("aimCrossRed");
    const Ref<TextureAtlas> atlas = Atlas::getTextureAtlas(Atlas::FULL_SCREEN_EFFECT);
    // Stops at the first number without a texture, so the names must run from 0 without a gap.
    // Without an atlas there are no pictures.
    for (int i = 0; atlas && atlas->getTexture("aimCross" + toText(i)); ++i) {
        const Ref<Image2D> cross = picture("aimCross" + toText(i));
        Placing::centre(cross);
        _crosses.push_back(cross);
    }
}

void AimCrossView3D2::start() {
    for (const Ref<Image2D>& bar : {_green, _red}) Placing::anchor(bar, 0, 1);
    Placing::anchor(_mark, 0.5, 0);
    resize();
    hide();
}

void AimCrossView3D2::resize() {
    // Rounded down to whole pixels: a width of 1025 gives 512. All drawing below is relative to
    // this point.
    _root->x = std::floor(OverlayConstants::s().VIEW_X / 2.0);
    _root->y = std::floor(OverlayConstants::s().VIEW_Y / 2.0);
    _needRender = true;
}

void AimCrossView3D2::setImage(int32_t index) {
    // An index past the last picture becomes -1, and any negative index selects the bars.
    _curImageIndex = index < static_cast<int32_t>(_crosses.size()) ? index : -1;
    _needRender = true;
}
void AimCrossView3D2::setSize(double size) {
    // Resets the gap as well, while setCurSize() changes only the gap and leaves the length of the
    // bars.
    _size = _curSize = size;
    _needRender = true;
}
void AimCrossView3D2::setCurSize(double size) {
    _curSize = size;
    _needRender = true;
}
void AimCrossView3D2::setStatus(int32_t status) {
    _status = status;
    // Another hit restarts the full 500 ms.
    if (status == 1) _redLife = HIT_MS;
    _needRender = true;
}

void AimCrossView3D2::update() {
    if (_status == 1) {
        // With 16 ms a frame the red ends at the 32nd update, as 500 - 32 * 16 is below 0.
        _redLife -= OverlayUIManager::instance().deltaTime;
        if (_redLife <= 0) setStatus(0);
    }
    OverlayUIItem::update();
}

void AimCrossView3D2::render() {
    _quadBatch->reset();
    // A ready picture replaces everything, so it shows neither red bars nor hit marks.
    if (_curImageIndex >= 0) return addImage(_crosses[static_cast<size_t>(_curImageIndex)]);
    renderArms(_status == 1 ? *_red : *_green);
    if (_status == 1) renderHitMarks();
}

void AimCrossView3D2::renderArms(Image2D& bar) {
    constexpr double half = THICKNESS / 2, quarterTurn = std::numbers::pi / 2;
    const double gap = _curSize, length = LENGTH * _size;
    bar.scaleX = THICKNESS / bar.texture()->width();
    bar.scaleY = length / bar.texture()->height();
    auto stamp = [&](double x, double y, double turn) {
        bar.x = x;
        bar.y = y;
        bar.rotation = turn;
        _quadBatch->addImage(bar);
    };
    // Each bar is anchored at its lower left corner and points up, or right after a quarter turn.
    // The lower and left bars therefore start at their outer ends. With both sizes at 10, the
    // length is 13 and all four reach from 10 to 23.
    stamp(-half, -gap, 0);
    stamp(gap, -half, quarterTurn);
    stamp(-half, gap + length, 0);
    stamp(-gap - length, -half, quarterTurn);
}

/// Draws the marks of a hit, from the corners towards the middle. They stay where they are while the cross widens.
void AimCrossView3D2::renderHitMarks() {
    // Uses _size and not _curSize, which keeps the marks still. A size of 10 puts them at 20 to
    // each side.
    const double corner = 2 * _size;
    _mark->scaleY = LENGTH * _size / _mark->texture()->height();
    // Clockwise from the upper right, to match the quarter turn added in each step. Another order
    // would point the marks away from the middle.
    constexpr Point corners[] = {{1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    double turn = std::numbers::pi / 4;
    for (const Point& side : corners) {
        _mark->x = side.x * corner;
        _mark->y = side.y * corner;
        _mark->rotation = turn;
        addImage(_mark);
        turn += std::numbers::pi / 2;
    }
}

} // namespace qm
