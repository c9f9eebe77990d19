/*
 * Covers the view with a scope picture and fills the space left and right of it with one stretched
 * black picture. start scales and anchors the pictures, then hides the item; render relies on
 * those anchors.
 */
#include "battle/render/hud/SniperAimCrossView3D2.h"

#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

void SniperAimCrossView3D2::initResource() {
    using Atlas = OverlayTextureAtlasManager;
    _scope = Atlas::picture(Atlas::SNIPER_AIMING_CROSS, "sniperAimCross");
    _black = Atlas::picture(Atlas::SNIPER_AIMING_CROSS, "sniperAimCrossBlack");
}

void SniperAimCrossView3D2::start() {
    Placing::centre(_scope);
    _scope->scaleX = _scope->scaleY = OverlayConstants::s().VIEW_Y / _scope->texture()->height();
    // The pivot on the left edge makes the strip grow to one side only, so a negative scaleX in
    // render turns it to the left.
    Placing::anchor(_black, 0, 0.5);
    _black->scaleY = 100;
    resize();
    hide();
}

void SniperAimCrossView3D2::resize() {
    _root->x = std::floor(OverlayConstants::s().VIEW_X / 2.0);
    _root->y = std::floor(OverlayConstants::s().VIEW_Y / 2.0);
}

void SniperAimCrossView3D2::render() {
    constexpr double overlap = 10;
    // The strips begin 10 units inside the scope's edge, so no gap shows between them; the scope
    // is added last and covers the overlap.
    const double edge = _scope->width() / 2 - overlap;
    _quadBatch->reset();
    for (const double side : {1, -1}) {
        _black->x = side * edge;
        _black->scaleX = side * 10;
        addImage(_black);
    }
    addImage(_scope);
}

} // namespace qm
