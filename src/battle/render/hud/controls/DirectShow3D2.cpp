/*
 * Draws the movement stick from the touch state in BattleLink::info(), which it only reads. start
 * needs the pictures that initResource loads, since it derives both their common scale and the
 * knob's reach from them. After that each update asks for a redraw, and render lets moveKnob place
 * the knob before it joins the batch.
 */
#include "battle/render/hud/controls/DirectShow3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/hud/PlayerListView3D2.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

void DirectShow3D2::initResource() {
    auto centred = [](const char* name) {
        const Ref<Image2D> image = OverlayTextureAtlasManager::picture(OverlayTextureAtlasManager::RADAR_AND_MAP, name);
        Placing::centre(image);
        return image;
    };
    _backgroundButton = centred("directionBackButton");
    _backgroundImage = centred("directionBack");
    _curCenterImage = centred("directionBar");
}

void DirectShow3D2::start() {
    // In a view 1000 units high the radius is 200 and the root lies at (250, 630), which leaves 50
    // units free on the left and 170 below.
    const double viewY = OverlayConstants::s().VIEW_Y, radius = 0.2 * viewY;
    _root->x = 50 + radius;
    _root->y = viewY - radius - 170;
    const double scaleX = 2 * radius / _backgroundButton->texture()->width(),
                 scaleY = 2 * radius / _backgroundButton->texture()->height();
    for (const Ref<Image2D>& image : {_backgroundButton, _backgroundImage, _curCenterImage}) {
        image->scaleX = scaleX;
        image->scaleY = scaleY;
    }
    // With a ring 300 wide and a knob 100 wide this is 100, the offset at which the knob's edge
    // meets the ring's.
    _maxLength = (_backgroundImage->width() - _curCenterImage->width()) / 2;
    resize();
}

void DirectShow3D2::resize() { _ratio = OverlayUIManager::instance().ratio(); }

void DirectShow3D2::update() {
    constexpr double faint = 0.2;
    _root->alpha = PlayerListView3D2::isOpen() ? faint : 1;
    _needRender = true;
    OverlayUIItem::update();
}

void DirectShow3D2::render() {
    _quadBatch->reset();
    addImage(_backgroundButton);
    if (BattleLink::info().curDirection != QMBattleInfoManager::LEFT_NO_TOUCHED) addImage(_backgroundImage);
    moveKnob();
    addImage(_curCenterImage);
}

void DirectShow3D2::moveKnob() {
    const QMBattleInfoManager& info = BattleLink::info();
    Point offset;
    // For lower values the offset keeps its default, so the knob rests in the middle.
    if (info.curDirection >= QMBattleInfoManager::DIRECTION_FORWARD)
        offset = {info.curOffsetX * _ratio, info.curOffsetY * _ratio};
    const double length = std::hypot(offset.x, offset.y);
    // One factor for both axes shortens the way but keeps its direction. With a reach of 25, an
    // offset of (30, 40) has length 50 and becomes (15, 20). A length of zero takes the other
    // branch, so nothing is divided by it.
    const double shorter = length > _maxLength ? _maxLength / length : 1;
    _curCenterImage->x = offset.x * shorter;
    _curCenterImage->y = offset.y * shorter;
}

} // namespace qm
