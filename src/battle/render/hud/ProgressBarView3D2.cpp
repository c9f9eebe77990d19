/*
 * Shows a timed bar inside a frame, with a caption for two of its three kinds. startCountDown
 * picks the kind, sets the clock to zero and shows the item. From then on update adds the frame
 * time and asks for a redraw, until the time is up and the item hides itself. render turns the
 * elapsed share into the bar's position, while the clip and mask set in start cut off the rest.
 */
#include "battle/render/hud/ProgressBarView3D2.h"

#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

void ProgressBarView3D2::initResource() {
    using Atlas = OverlayTextureAtlasManager;
    auto picture = [](const char* name) { return Atlas::picture(Atlas::TOP_PANEL, name); };
    _frame = picture("bar_frame");
    // The order must match REBORN, INVINCIBLE and BOMB, since startCountDown uses status - 1 as
    // the index.
    _kinds = {Kind{picture("bar_reborn"), picture("text_reborn")},
              Kind{picture("bar_invincible"), picture("text_invincible")}, Kind{picture("bar_c4"), {}}};
}

void ProgressBarView3D2::start() {
    const double width = _frame->texture()->width(), height = _frame->texture()->height();
    Placing::anchor(_frame, 0, 0.5);
    for (const Kind& kind : _kinds) {
        Placing::anchor(kind.bar, 0, 0.5);
        if (!kind.caption) continue;
        Placing::centre(kind.caption, width / 2, 0);
        kind.caption->scaleX = kind.caption->scaleY = 1.5;
    }
    // The frame is anchored at its left edge and half its height, so the clip starts at x 0 and
    // reaches equally far up and down.
    _root->clipRect = Rect{0, -height / 2, width, height};
    _root->filter = MaskFilter(OverlayTextureAtlasManager::barMaskTexture());
    place(false);
}

void ProgressBarView3D2::place(bool inMiddle) {
    const OverlayConstants::Statics& view = OverlayConstants::s();
    _root->x = (view.VIEW_X - _frame->width()) / 2;
    // At the bottom, the bar lies between the list of players and the control for weapons.
    _root->y = inMiddle ? std::floor(view.VIEW_Y / 2.0) : view.VIEW_Y - 170;
}
void ProgressBarView3D2::resize() { place(false); }

void ProgressBarView3D2::startCountDown(int32_t status, double seconds) {
    // A status outside 1 to 3 is ignored and leaves a running count-down as it is.
    if (status < REBORN || status > BOMB) return;
    _kind = _kinds[static_cast<size_t>(status - 1)];
    place(status == BOMB);
    _time = seconds * 1000;
    _curTime = 0;
    _started = true;
    show();
    _needRender = true;
}

void ProgressBarView3D2::update() {
    if (_started) {
        // deltaTime is added to milliseconds; startCountDown has already converted its seconds to
        // match.
        _curTime += OverlayUIManager::instance().deltaTime;
        _needRender = true;
        if (_curTime >= _time) {
            hide();
            _started = false;
        }
    }
    OverlayUIItem::update();
}

/// The bar slides in from the left; the clip hides what is not yet inside the frame.
void ProgressBarView3D2::render() {
    _quadBatch->reset();
    if (!_started || !isShow()) return;
    addImage(_frame);
    // After 1000 of 4000 ms, a bar 200 wide stands at (0.25 - 1) * 200 = -150, so its right-hand
    // 50 show.
    _kind.bar->x = (_curTime / _time - 1) * _kind.bar->width();
    addImage(_kind.bar);
    addImage(_kind.caption);
}

} // namespace qm
